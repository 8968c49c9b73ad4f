#pragma once

#include "business/RentInvoicesManager.h"
#include "core/Singletons.h"
#include "customers/staff/WorkersManager.h"

namespace screens {

/// Leads to the managers of the shop scene, which stand on its object or below it.
class GameManager : public core::pinnacrest::Singleton<GameManager> {
public:
    /// Whether the shop is loaded; in the main menu it isn't.
    static bool InGame() { return Instance(); }

    // Null when the scene has none.
    business::RentInvoicesManager* GetRentInvoicesManager() { return FindOnce(rentInvoicesManager); }
    customers::WorkersManager* GetWorkersManager() { return FindOnce(workersManager); }

    std::string locale;  // the language as it was when the shop was entered
    /// Whether that is written from right to left.
    bool IsArabicLetter() const;
    bool UseProductFillOutlineHelper = true;  // outlines show what a shelf still takes; a setting of the player
    void UpdateSettings();

    /// For developers: forgets all settings.
    void ClearPlayerPrefs();

protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    template <class T>
    T* FindOnce(engine::Ref<T>& known) const {
        if (!known) known = GetComponentInChildren<T>(true);
        return known;
    }

    engine::Ref<business::RentInvoicesManager> rentInvoicesManager;
    engine::Ref<customers::WorkersManager> workersManager;

    BOOST_DESCRIBE_CLASS(GameManager, (engine::Component), (ClearPlayerPrefs), (), ())
};

}  // namespace screens
