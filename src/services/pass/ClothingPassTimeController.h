#pragma once

#include "engine/object/Component.h"
#include "engine/time/Routine.h"

#include <chrono>
#include <optional>

namespace services {

/// Which day of the season it is, in real days. It asks the clock of a web service when "clockAddress" names one, and
/// this computer's clock otherwise.
class ClothingPassTimeController : public engine::Component {
public:
    /// Reads when the season began, "07/01/2024 00:00:00", and asks for the time.
    void Init(const std::string& startDate);
    /// Asks the web clock again, though not more than once a minute.
    void UpdateRealTime();
    /// From 1 on. 0 when it isn't known: no clock has answered yet, or nobody can read when the season began.
    int GetClothingPassDayNumber() const;
    /// How many days after this date the season began; 0 when one of them is unknown.
    int DaysFrom(const std::string& date) const;

private:
    engine::Routine Ask();

    std::string clockAddress;  // "https://clock.example.org"; the rest of the address is /api/timezone/Etc/UTC
    std::optional<std::chrono::local_seconds> realTime, startClothingPassDate;
    double askedAt = -1e9;  // real time
    bool asking = false;

    BOOST_DESCRIBE_CLASS(ClothingPassTimeController, (engine::Component), (UpdateRealTime), (), (clockAddress))
};

}  // namespace services
