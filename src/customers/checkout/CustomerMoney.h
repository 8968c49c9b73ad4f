#pragma once

#include "engine/object/Component.h"

namespace customers {

class CustomerShop;

enum class CustomerMoneyType { Cash, CreditCard };
BOOST_DESCRIBE_ENUM(CustomerMoneyType, Cash, CreditCard)

/// What a customer holds out to pay with. The player takes it by a click.
class CustomerMoney : public engine::Component {
public:
    CustomerMoneyType moneyType = CustomerMoneyType::Cash;

private:
    BOOST_DESCRIBE_CLASS(CustomerMoney, (engine::Component), (moneyType), (), ())
};

}  // namespace customers
