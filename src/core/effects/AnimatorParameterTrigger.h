#pragma once

#include "engine/animation/Animator.h"

namespace core {

enum class AnimatorParameterType { Float = 1, Int = 3, Bool = 4, Trigger = 9 };
BOOST_DESCRIBE_ENUM(AnimatorParameterType, Float, Int, Bool, Trigger)

/// A parameter of an animator and the value that it is to get, for movements that are chosen in data.
struct AnimatorParameterTrigger {
    AnimatorParameterType m_Type = AnimatorParameterType::Trigger;
    std::string m_Name;
    float m_Value = 0;

    /// The value times `valueMod`: cut to a whole number for Int, above 0 or not for Bool.
    void TriggerParameter(engine::Animator& animator, float valueMod = 1) const {
        const float value = m_Value * valueMod;
        switch (m_Type) {
            case AnimatorParameterType::Float:
                return animator.SetFloat(m_Name, value);
            case AnimatorParameterType::Int:
                return animator.SetInt(m_Name, static_cast<int>(value));
            case AnimatorParameterType::Bool:
                return animator.SetBool(m_Name, value > 0);
            case AnimatorParameterType::Trigger:
                return animator.SetTrigger(m_Name);
        }
    }

    BOOST_DESCRIBE_CLASS(AnimatorParameterTrigger, (), (m_Type, m_Name, m_Value), (), ())
};

}  // namespace core
