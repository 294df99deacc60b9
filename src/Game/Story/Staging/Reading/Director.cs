/*
 * Turns the orders of one cue into keys, moves and motions in the act of one role. Give offers an
 * order to four groups of verbs in turn: places, looks, lasting or leaving motions, and at last
 * what only figures can do. Places end in Go, which adds to the route, and looks mostly become
 * timed changes. Measuring a way or ending a motion relies on what earlier orders have already
 * written into the same act, so the sequence of calls matters.
 */
namespace Lumora.Story;

/// <summary>Writes the orders that a staging gives to one role into the role's act. They must come in the order of their times.</summary>
/// <param name="copy">The number of this copy among the <paramref name="copies"/> of an extra.</param>
internal sealed partial class Director(Casting casting, Shot shot, Role role, int copy, int copies)
{
    /// <summary>
    /// Smaller depths stand nearer to the viewer. A thing held "on" a role gets -0.05 relative to
    /// it, "before" gets -0.1 and so stands in front of that thing too, and "behind" gets 0.1.
    /// </summary>
    private const float RightBefore = -0.05f;

    /// <summary>
    /// The places on a person for things that are held or worn. With the turn of "hand", a cup stands upright in the clips Hold, Give and Drink.
    /// </summary>
    private static readonly Dictionary<string, Spot> Grips = new()
    {
        ["hand"] = new(default, Bone: "handL", Grip: new(-0.2f, -0.36f), Turn: -125),
        ["otherHand"] = new(default, Bone: "handR", Grip: new(-0.08f, -0.42f)),
        ["eyes"] = new(default, Bone: "face"),
        ["mouth"] = new(default, Bone: "face", Grip: new(0.03f, -0.68f)),
        ["top"] = new(default, Bone: "face", Grip: new(0, 1.35f)),
    };

    /// <summary>
    /// ActOf hands out the act that the shot already keeps for this role, so directors made for
    /// later cues continue the same act.
    /// </summary>
    private readonly Act _act = casting.ActOf(role, shot);

    public void Give(Direction order)
    {
        // A group that doesn't know the verb returns false before it takes any value, so the next
        // group finds the order whole.
        if (!Place(order) && !Shape(order) && !Move(order) && !Play(order))
            throw new FormatException($"nobody knows how to \"{order.Verb}\"");
    }

    private bool Place(Direction order)
    {
        switch (order.Verb)
        {
            // Unlike "to", this also brings an unseen role into view.
            case "at":
                GoTo(order);
                Appear(order.Time);
                break;
            case "to": GoTo(order); break;
            case "x": Go(order, new(new(order.Number(), 0)), Vector2.UnitX); break;
            case "y": Go(order, new(new(0, order.Number())), Vector2.UnitY); break;
            // The step is added to the place at this moment: from 12 -6.5, "move 3" leads to 15
            // -6.5.
            case "move": Go(order, new(PlaceOf(role, order.Time) + new Vector2(order.Number(), order.Number(0))), Vector2.One); break;
            // Arguments are evaluated as they are written, so Holder must stand before At: the
            // name comes before the number in the queue.
            case "follow": Go(order, new(Holder: Other(order), At: new(order.Number(0), 0)), Vector2.UnitX); break;
            case "on" or "near":
                var spot = SpotOn(Other(order), order);
                Go(order, spot, Vector2.One);
                Appear(order.Time);
                // Only "on" fixes the role to its holder and ties its depth to it. "near" leaves
                // the depth alone.
                if (spot.IsFixed)
                    _act.Depth.Set(order.Time, (spot.Holder, RightBefore));
                break;
            case "z": _act.Depth.Set(order.Time, (null, order.Number())); break;
            case "before": _act.Depth.Set(order.Time, (Other(order), RightBefore * 2)); break;
            case "behind": _act.Depth.Set(order.Time, (Other(order), -RightBefore * 2)); break;
            default: return false;
        }
        return true;
    }

    private bool Shape(Direction order)
    {
        switch (order.Verb)
        {
            case "left" or "right": _act.Side.Set(order.Time, order.Verb == "left" ? -1 : 1, order.NumberOf("for")); break;
            case "turn": Change(_act.Turn, new(order.Number()), order); break;
            case "roll": Change(_act.Roll, new(order.Number()), order); break;
            // The reverse of a scale: "zoom 2" stores 0.5.
            case "zoom": Change(_act.Scale, new(1 / order.Number()), order); break;
            case "fade": Change(_act.Alpha, new(order.Number()), order); break;
            case "scale":
                var width = order.Number();
                // A single number serves for both width and height, so "scale 2" gives 2, 2, 1, 1.
                Change(_act.Scale, new(width, order.Number(width), 1, 1), order);
                break;
            case "tint":
                Change(_act.Tint, Color32.TryParse(order.Word(), out var color) ? (Color)color : throw new FormatException("a tint is written #RRGGBB"), order);
                break;
            // With a word the picture is exchanged and visibility stays as it is. This case must
            // stand before the plain "show", which would otherwise catch both.
            case "show" when order.HasWord:
                _act.Picture.Set(order.Time, casting.Picture(order.Word()), order.NumberOf("for"));
                break;
            case "show": ShowFor(order.Time, order.NumberOf("for")); break;
            case "hide": _act.IsShown.Set(order.Time, false, order.NumberOf("for")); break;
            default: return false;
        }
        return true;
    }

    private bool Move(Direction order)
    {
        var time = order.Time;
        switch (order.Verb)
        {
            case "sway": Keep(MotionKind.Sway, order, new(order.Number()), order.Number(1)); break;
            case "bob": Keep(MotionKind.Bob, order, new(order.Number()), order.Number(1)); break;
            case "pulse": Keep(MotionKind.Pulse, order, new(order.Number()), order.Number(1)); break;
            case "shake": Keep(MotionKind.Shake, order, new(order.Number())); break;
            case "spin": Keep(MotionKind.Spin, order, new(order.Number())); break;
            // The third part shares a full circle among the copies: four of them get 0, 90, 180
            // and 270. The float in front keeps the division from being cut to whole numbers.
            case "orbit": Keep(MotionKind.Orbit, order, new(order.Number(), order.Number(), 360f * copy / copies), order.Number(1)); break;
            case "drift": Keep(MotionKind.Drift, order, new(order.Number(), order.Number(), 0), order.Number()); break;
            // The number is half a period, so without one the period is 0.3 seconds.
            case "flap": Keep(MotionKind.Flap, order, picture: casting.Picture(order.Word()), period: 2 * order.Number(0.15f)); break;
            case "calm": EndMotions(time, static _ => true); break;
            case "squash": _act.Motions.Add(new(MotionKind.Squash, time, time + (order.NumberOf("in") ?? 0.6f), new(order.Number(0.2f)))); break;
            case "vanish": Leave(new(MotionKind.Vanish, time, time + (order.NumberOf("in") ?? 0.25f))); break;
            case "puff": Leave(new(MotionKind.Puff, time, time + (order.NumberOf("in") ?? 0.55f))); break;
            case "scatter": Scatter(order); break;
            case "pop":
                ShowFor(time, null);
                _act.Motions.Add(new(MotionKind.Pop, time, time + (order.NumberOf("in") ?? 0.25f)));
                // The vanishing takes the last 0.2 seconds of the time given. A "pop for 1" at
                // second 3 vanishes from 3.8 to 4 and is hidden from then on.
                if (order.NumberOf("for") is { } seconds)
                    Leave(new(MotionKind.Vanish, time + seconds - 0.2f, time + seconds));
                break;
            default: return false;
        }
        return true;
    }

    /// <summary>
    /// Moves the role to a place. A single number leaves the height alone. A role's name measures from where that role stands at this moment.
    /// </summary>
    private void GoTo(Direction order)
    {
        // The other role's place is read once and becomes a plain spot, so the role doesn't follow
        // when the other moves on. "follow" does that.
        if (order.HasWord)
        {
            Go(order, new(PlaceOf(Other(order), order.Time) + new Vector2(order.Number(0), order.Number(0))), Vector2.One);
            return;
        }
        var x = order.Number();
        // This must be asked before the second number is taken. For "to 12" the height becomes 0
        // in the spot, but the axes leave it out.
        var axes = order.HasNumber ? Vector2.One : Vector2.UnitX;
        Go(order, new(new(x, order.Number(0))), axes);
    }

    private void Go(Direction order, Spot spot, Vector2 axes)
    {
        // Jumps and walks run at an even pace unless the order names a curve.
        var (arc, gait) = (order.NumberOf("arc") ?? 0, order.WordOf("by"));
        var timing = order.Timing(evenly: arc != 0 || gait is not null);
        // The way is measured before the new move joins the route, and only along the axes that
        // the move changes. "speed" is taken only here, so without a gait it is left over and
        // reported.
        if (gait is not null)
            Walk(gait, (Roughly(spot, order.Time).At - PlaceOf(role, order.Time)) * axes, timing, order.NumberOf("speed"));
        // A figure in a jump shows no picture in its shadow slot until it lands.
        if (arc != 0 && role.Skeleton?.FindSlot(Shadow) is not null)
            SlotKeys(Shadow).Set(order.Time, null, timing.Seconds);
        _act.Route.Moves.Add(new(timing, spot, axes, arc));
    }

    private Role Other(Direction order) => casting.RoleOf(order.Word());

    private Spot SpotOn(Role holder, Direction order)
    {
        var spot = default(Spot);
        // The word is a grip from the table or else the name of a bone. Without a word the spot
        // has no bone and means the holder's own place.
        if (order.HasWord && order.Word() is var name && !Grips.TryGetValue(name, out spot))
            spot = new(default, Bone: name);
        // Grips are checked as well, because they name bones that the holder may lack. A holder
        // without a skeleton fails here too.
        if (spot.Bone is { } bone && holder.Skeleton?.FindBone(bone) is null)
            throw new FormatException($"{holder.Name} has no bone {bone}");
        return spot with { Holder = holder, IsFixed = order.Verb == "on", At = new(order.Number(0), order.Number(0)) };
    }

    /// <summary>
    /// The place of a role without regard to bones, which only a playing figure has. When two roles hold each other, one of them is left out.
    /// </summary>
    private Vector2 PlaceOf(Role someone, float time, int holders = 4) =>
        holders > 0 && shot.Acts.TryGetValue(someone, out var act) ? act.Route.At(time, spot => Roughly(spot, time, holders - 1)).At : default;

    /// <summary>
    /// The count falls by one with each holder, and at 0 PlaceOf answers with the origin. That ends
    /// the calls when roles hold each other in a ring.
    /// </summary>
    private Stand Roughly(Spot spot, float time, int holders = 4)
    {
        if (spot.Holder is not { } holder)
            return new(spot.At);
        return new(spot.At + PlaceOf(holder, time, holders));
    }

    private static void Change(Glide glide, Vector4 to, Direction order) => glide.Changes.Add((order.Timing(), to));

    private void Appear(float time)
    {
        if (!_act.IsShown.At(time))
            ShowFor(time, null);
    }

    /// <summary>
    /// Writes an explicit end, so the role is hidden afterwards even if it was in view before.
    /// </summary>
    private void ShowFor(float time, float? seconds)
    {
        _act.IsShown.Set(time, true);
        if (seconds is { } shown)
            _act.IsShown.Set(time + shown, false);
    }

    /// <summary>
    /// The role is hidden at the moment its last motion ends: a "vanish" at second 3 without "in"
    /// hides it at 3.25.
    /// </summary>
    private void Leave(Motion motion)
    {
        _act.Motions.Add(motion);
        _act.IsShown.Set(motion.End, false);
    }

    private void Keep(MotionKind kind, Direction order, Vector3 size = default, float period = 1, Sprite? picture = null)
    {
        if (period <= 0)
            throw new FormatException($"a round of {order.Verb} takes no time");
        // Motions of different kinds may overlap, but a new one replaces its own kind. The old one
        // must end before the new one is added, or the new one would be cut off at its own start.
        EndMotions(order.Time, motion => motion.Kind == kind);
        _act.Motions.Add(new(kind, order.Time, order.Time + (order.NumberOf("for") ?? float.PositiveInfinity), size, period, picture));
    }

    private void EndMotions(float time, Predicate<Motion> which)
    {
        // Relies on the order in which MotionKind is declared: kinds from Pop onwards are left to
        // run out. Motions that have already ended keep their end.
        for (var i = 0; i < _act.Motions.Count; i++)
            if (_act.Motions[i] is { Kind: < MotionKind.Pop } motion && motion.End > time && which(motion))
                _act.Motions[i] = motion with { End = time };
    }

    /// <summary>
    /// Lets the copies of an extra fly apart. Steps of the golden ratio spread them evenly, even when they leave one after another.
    /// </summary>
    private void Scatter(Direction order)
    {
        // Copy 0 gets 0.5 and 0.9, copy 1 about 0.118 and 0.314. The first number picks the angle,
        // the second the distance.
        var (across, far) = ((0.5f + copy * 0.618034f) % 1, (0.9f + copy * 0.414214f) % 1);
        // With the usual values copy 0 flies at exactly 90 degrees and copy 1 at about -47.5. The
        // distances are 0.96 and about 0.73 of the number in the order.
        var angle = (order.NumberOf("toward") ?? 90) + (across - 0.5f) * (order.NumberOf("spread") ?? 360);
        var way = Stand.Turned(new(order.Number() * float.Lerp(0.6f, 1, far), 0), angle);
        Leave(new(MotionKind.Fly, order.Time, order.Time + (order.NumberOf("in") ?? 0.8f), new(way, order.NumberOf("fall") ?? 0)));
    }
}
