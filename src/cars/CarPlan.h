#pragma once
// The numbers that a toy car is built from: those of its body in data/cars.json, changed by its own. All lengths are
// millimetres; a car points along +x, y is up, z is to its right, and its wheels stand on y = 0.

#include "cars/FaceBuilder.h"

#include <string>
#include <vector>

namespace cars {

/// Something that stands on the body: a lamp, a bumper, a ladder.
struct CarPart {
    enum Kind { Box, Cylinder, Cone, Lamp, Ball, Fin, Guard };
    enum Place { Free, Front, Back, Side, Top };  // other than Free: one coordinate counts outwards from the surface

    Kind kind = Box;
    Place place = Free;
    Coat coat;
    Vec3 at{0};  // its middle; of a fin its foot, of a guard the axle. With z above 0 it stands on both sides
    int axis = 0;
    /// Box: length, height, width, bevel, lean. Cylinder and cone: radius, length, radius at the far end. Lamp: radius,
    /// length. Ball: radii along x, y, z. Fin: length of the foot, height, thickness, length of the tip, sweep. Guard:
    /// radius, width, from and to degrees.
    float sizes[5] = {};
};

/// A sign on the paint.
struct CarDecal {
    std::string kind;  // star, heart, bolt, flame, arrow, bar, check, num
    Coat coat, digitCoat;
    Vec2 at{0};
    float size = 10;
    std::string digits;
    bool onTop = false;  // else on both sides
};

struct CarCabin {
    float footRear = 0, footFront = 0;  // x
    Vec2 roofRear{0}, roofFront{0};     // x, y
    float width = 0, top = 0;           // halves, at the foot and at the roof; 0: by the body's width
    float round = 2.2f, post = 1.1f;    // of its corners
    float bow = 2;                      // how far the windscreen bends
    float belt = 1.6f, edge = 2.6f;     // between body and glass, between glass and roof
    float bevel = 3.2f;                 // how far the roof is drawn in
    std::vector<Vec2> windows;          // shares of the side, from the front
    bool glassFront = true, glassRear = true;
    Coat roof, posts, beltCoat;
};

struct CarPlan {
    float length = 90, width = 46;

    struct Wheels {
        std::vector<float> x;       // axles from the rear
        std::vector<float> radius;  // one for each axle
        std::vector<float> width;   // likewise
        float gap = 1.6f;           // between tyre and arch
        bool open = false;          // beside the body instead of in arches
        std::vector<float> track;   // of open wheels, one for each axle: from outside to outside
        enum Style { Spokes, Fat, Wall, Disc } style = Spokes;
    } wheels;

    std::vector<Vec2> line;  // the upper edge from tail to nose
    float sill = 7;          // height of the lower edge, which rises at both ends by
    float noseUp = 1.5f, tailUp = 1.5f;
    Vec2 nose{10, 0.12f}, tail{8, 0.08f};  // the length over which the body narrows, and by which share
    bool round = false;                    // a saucer: as wide as an ellipse
    float flare = 1.2f;                    // how far it widens at the wheels
    float tuck = 2, waist = 0.5f, bevel = 3, lean = 1.5f, crown = 0.8f, end = 3;

    struct Pit {
        float from = 0, to = 0, width = 0, depth = 0;  // the width is a half
    };
    std::vector<Pit> pit;  // none or one: cockpit, load bed, bathtub
    struct Stripe {
        float from, to;  // z
        Coat coat;
    };
    std::vector<Stripe> stripes;
    struct Zone {
        float from, to;  // x
        Coat coat;
        bool top;  // else the sides
    };
    std::vector<Zone> zones;
    std::vector<Vec2> doors;   // x of their seams
    std::vector<Vec3> mirror;  // none or one

    std::vector<CarCabin> cabin;  // none or one
    std::vector<CarPart> parts;
    std::vector<CarDecal> decals;

    Coat lower, upper, edge, deck;  // strips of the body from below
    Coat dark, inside, seam, tyre, wall, rim, hub, ring, bright, trim, steel, glass;
};

}  // namespace cars
