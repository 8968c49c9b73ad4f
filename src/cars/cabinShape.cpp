/*
 * Builds the walls, windows and roof of a car's cabin, and nothing for a plan without one.
 * AddCabin draws half a loop from above for foot, roof and lid, makes four rings from them whose
 * indices match, and joins neighbouring points to faces. Screens and roof are also cut where
 * stripes begin and end. Only one side is built, so mirroring all faces added since the start has
 * to come last.
 */
#include "cars/CarOutline.h"
#include "cars/partShapes.h"

#include <algorithm>

namespace cars {

using namespace engine;

void AddCabin(FaceBuilder& faces, const CarPlan& plan, const CarOutline& outline, Fineness fineness) {
    if (!outline.cabin) return;
    const CarCabin& cabin = *outline.cabin;
    faces.BeginPart();
    const std::size_t first = faces.Size();

    // Half a loop seen from above, from the middle of the windscreen over the right side to that of the rear window.
    enum Kind { Front, Post, Side, Rear };
    // Needs one entry fewer than loop returns points, as both are indexed alike. A single window
    // {0.1, 0.9} gives two shares and so ten points, with nine kinds: Front, Post, Post, Post,
    // Side, Post, Post, Post, Rear.
    std::vector<Kind> kinds{Front, Post, Post};  // of the stretch that begins at a point
    std::vector<float> shares;
    for (Vec2 window : cabin.windows) {
        if (window.x > 0) {
            shares.push_back(window.x);
            kinds.push_back(Post);
        }
        shares.push_back(window.y);
        kinds.push_back(Side);
    }
    // A last window that reaches share 1 ends at the side's own rear point, so its share is
    // dropped, or that point would come twice. Otherwise one more post fills the stretch up to
    // there.
    if (!shares.empty() && shares.back() >= 1) shares.pop_back();
    else kinds.push_back(Post);
    kinds.insert(kinds.end(), {Post, Post, Rear});
    const auto loop = [&](float rear, float front, float width) {
        // A short roof leaves less room for corners.
        const float room = std::min(1.0f, 0.4f * (front - rear) / (cabin.bow + cabin.round));
        // The lower limits keep both widths above zero: marked divides by the width at the end of
        // a screen.
        const float screen = std::max(0.2f, width - cabin.round - cabin.post),
                    corner = std::max(0.3f, width - cabin.round);
        const auto bend = [&](float z) { return room * cabin.bow * (z / width) * (z / width); };
        std::vector<Vec2> points{{front, 0}, {front - bend(screen), screen}, {front - bend(corner), corner}};
        // For a length of 20, a bow of 6 and a round of 10, room is 0.5 and aside is 6, so the
        // straight side runs from 6 to 14. At least a fifth of the length is left for it.
        const float aside = room * (cabin.bow + 0.6f * cabin.round), sideFront = front - aside, sideRear = rear + aside;
        points.push_back({sideFront, width});
        for (float share : shares) points.push_back({Lerp(sideFront, sideRear, share), width});
        points.insert(points.end(),
                      {{sideRear, width}, {rear + bend(corner), corner}, {rear + bend(screen), screen}, {rear, 0}});
        return points;
    };
    const std::vector<Vec2> foot = loop(cabin.footRear, cabin.footFront, cabin.width);
    const std::vector<Vec2> roof = loop(cabin.roofRear.x, cabin.roofFront.x, cabin.top);
    // A bevel of 6 on a roof 20 long draws the lid in by only 4 at each end, which leaves 12.
    const float in = std::min(cabin.bevel, (cabin.roofFront.x - cabin.roofRear.x) / 5);
    const std::vector<Vec2> lid = loop(cabin.roofRear.x + in, cabin.roofFront.x - in, cabin.top - cabin.bevel);

    std::vector<Vec3> rings[4];
    for (std::size_t i = 0; i < foot.size(); i++) {
        const float y = outline.Line(foot[i].x);
        const float over = (roof[i].x - cabin.roofRear.x) / (cabin.roofFront.x - cabin.roofRear.x);
        const float top = cabin.roofRear.y + (cabin.roofFront.y - cabin.roofRear.y) * over;
        const auto between = [&](float share) {
            const Vec2 p = foot[i] + (roof[i] - foot[i]) * share;
            return Vec3(p.x, y + (top - y) * share, p.y);
        };
        // The foot stands inside the body, even where the walls overhang it.
        constexpr float depth = 2.5f;
        // The foot may pass the deck's edge by the lesser of bevel and depth, less 0.4: by 1.1 for
        // a bevel of 1.5, by 2.1 for one of 4.
        const float bodyWidth = outline.DeckEdge(foot[i].x) + plan.bevel * std::min(1.0f, depth / plan.bevel) - 0.4f;
        rings[0].push_back({foot[i].x, y - depth, std::min(foot[i].y, bodyWidth)});
        // Belt and edge are heights, taken up from the body's line and down from the roof. With y
        // at 20 and top at 40, a belt of 4 and an edge of 2 give shares of 0.2 and 0.9, so these
        // rings lie at 24 and 38.
        rings[1].push_back(between(cabin.belt / (top - y)));
        rings[2].push_back(between(1 - cabin.edge / (top - y)));
        rings[3].push_back({lid[i].x, top, lid[i].y});
    }

    // The stripes run on over the roof: their edges are further points between the middle and the end of a screen.
    const std::size_t last = foot.size() - 1;
    std::vector<float> marks{0};
    for (const CarPlan::Stripe& stripe : plan.stripes)
        for (float z : {stripe.from, stripe.to})
            if (z > 0.1f && z < rings[3][1].z - 0.1f) marks.push_back(z);
    std::sort(marks.begin(), marks.end());
    const auto marked = [&](const std::vector<Vec3>& ring, std::size_t middle, std::size_t side) {
        std::vector<Vec3> points;
        for (float z : marks) points.push_back(ring[middle] + (ring[side] - ring[middle]) * (z / ring[side].z));
        points.push_back(ring[side]);
        return points;
    };
    const auto stripeCoat = [&](std::size_t mark) {
        // The middle of a strip decides, since its ends lie on the stripes' edges. A stripe from 2
        // to 6 on a lid whose screen ends at 15 gives strips with middles 1, 4 and 10.5, and only
        // the second takes its coat.
        const float middle = (marks[mark] + (mark + 1 < marks.size() ? marks[mark + 1] : rings[3][1].z)) / 2;
        for (const CarPlan::Stripe& stripe : plan.stripes)
            if (middle > stripe.from && middle < stripe.to) return stripe.coat;
        return cabin.roof;
    };

    for (std::size_t i = 0; i < last; i++) {
        const bool isScreen = kinds[i] == Front || kinds[i] == Rear;
        const bool isGlass =
            (kinds[i] == Side) || (kinds[i] == Front && cabin.glassFront) || (kinds[i] == Rear && cabin.glassRear);
        const Coat& coat = isGlass ? plan.glass : cabin.posts;
        faces.Quad(rings[0][i], rings[1][i], rings[1][i + 1], rings[0][i + 1], cabin.beltCoat);
        if (!isScreen) {
            faces.Quad(rings[1][i], rings[2][i], rings[2][i + 1], rings[1][i + 1], coat);
            faces.Quad(rings[2][i], rings[3][i], rings[3][i + 1], rings[2][i + 1], cabin.roof);
            continue;
        }
        const bool front = i == 0;
        const std::size_t middle = front ? 0 : last, side = front ? 1 : last - 1;
        std::vector<Vec3> low = marked(rings[2], middle, side), high = marked(rings[3], middle, side);
        std::vector<Vec3> pane{rings[1][side], rings[1][middle]};
        pane.insert(pane.end(), low.begin(), low.end());
        if (!front) std::reverse(pane.begin(), pane.end());
        // Reversing turns the pane to face the rear but leaves the belt's side corner last. It has
        // to come first again: seen from a point on the straight upper edge, the other points of
        // that edge would give triangles without area.
        if (!front) std::rotate(pane.begin(), pane.end() - 1, pane.end());
        faces.Fan(pane, coat);
        for (std::size_t k = 0; k + 1 < low.size(); k++) {
            if (front) faces.Quad(low[k], high[k], high[k + 1], low[k + 1], stripeCoat(k));
            else faces.Quad(low[k + 1], high[k + 1], high[k], low[k], stripeCoat(k));
        }
    }

    const std::vector<Vec3> front = marked(rings[3], 0, 1), rear = marked(rings[3], last, last - 1);
    for (std::size_t k = 0; k + 1 < front.size(); k++)
        faces.Quad(front[k], rear[k], rear[k + 1], front[k + 1], stripeCoat(k));
    std::vector<Vec3> side{rings[3][1]};
    // What is left of the roof beyond the straight line from screen to screen, walked from rear to
    // front so that it looks up like the strips.
    for (std::size_t i = last - 1; i >= 2; i--) side.push_back(rings[3][i]);
    faces.Fan(side, cabin.roof);

    if (fineness.closed)
        for (Vec3 at : plan.mirror) AddBox(faces, at, {2.6f, 3.4f, 4.4f}, 0.6f, 0, plan.trim, fineness);
    faces.Mirror(first);
}

}  // namespace cars
