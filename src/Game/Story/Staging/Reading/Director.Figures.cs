namespace Lumora.Story;

// This half holds the orders that only figures understand.
internal sealed partial class Director
{
    private const string Shadow = "shadow";

    /// <summary>The units that each of these clips covers in a second, for a figure at its full size.</summary>
    private static readonly Dictionary<string, float> Strides = new()
    {
        ["Run"] = 24,
        ["Flee"] = 31,
        ["Walk"] = 9,
        ["Carry"] = 9,
        ["Sneak"] = 5,
        ["Climb"] = 5.5f,
    };

    private SkeletonData Figure => role.Skeleton ?? throw new FormatException($"{role.Name} is no figure");

    private bool Play(Direction order)
    {
        switch (order.Verb)
        {
            case "loop":
                _act.Body.Set(order.Time, StepOf(order) with { Loop = true }, order.NumberOf("for"));
                break;
            case "play" or "hold":
                var step = StepOf(order);
                var end = order.NumberOf("until") ?? ClipOf(step.Clip!).Duration;
                if (order.Verb == "hold")
                    _act.Body.Set(order.Time, step with { Speed = 0, From = end, Mix = 0.05f });
                _act.Body.Set(order.Time, step, step.Speed > 0 ? (end - step.From) / step.Speed : throw new FormatException("a speed is above 0"));
                break;
            case "face":
                var mood = order.Word();
                _act.Face.Set(order.Time, mood == "-" ? null : ClipOf("Face" + mood).Name, order.NumberOf("for"));
                break;
            case "slot":
                var keys = SlotKeys(order.Word());
                keys.Set(order.Time, order.Word() switch { "-" => "", "none" => null, var name => name }, order.NumberOf("for"));
                break;
            case "wear" or "doff":
                Dress(order.Word(), isOn: order.Verb == "wear", order.Time);
                break;
            case "bend":
                var bone = order.Word();
                if (Figure.FindBone(bone) is null)
                    throw new FormatException($"{role.Name} has no bone {bone}");
                _act.Bends.TryAdd(bone, new(default));
                Change(_act.Bends[bone], new(order.Number()), order);
                break;
            case "event":
                _act.Events.Add((order.Time, role.Skeleton != null ? order.Word() : throw new FormatException($"{role.Name} is no figure")));
                break;
            default:
                return false;
        }
        return true;
    }

    private SkeletonClip ClipOf(string name) => Figure.FindClip(name) ?? throw new FormatException($"{role.Name} has no clip {name}");

    private Act.Step StepOf(Direction order) =>
        new(ClipOf(order.Word()).Name, Loop: false, order.NumberOf("speed") ?? 1, order.NumberOf("from") ?? 0, order.NumberOf("mix") ?? 0.2f);

    /// <summary>
    /// Puts a costume on or takes it off. A costume is all the pictures of its name. Below it a slot shows the picture with the slot's own name, if
    /// it has one.
    /// </summary>
    private void Dress(string costume, bool isOn, float time)
    {
        var skin = Figure.DefaultSkin;
        var slots = Figure.Slots.Where(slot => skin.Get(slot.Index, costume) is not null).ToList();
        if (slots.Count == 0)
            throw new FormatException($"{role.Name} has no costume {costume}");
        foreach (var slot in slots)
            SlotKeys(slot.Name).Set(time, isOn ? costume : skin.Get(slot.Index, slot.Name)?.Name, null);
    }

    private Timeline<string?> SlotKeys(string slot)
    {
        if (Figure.FindSlot(slot) is null)
            throw new FormatException($"{role.Name} has no slot {slot}");
        _act.Slots.TryAdd(slot, new(""));
        return _act.Slots[slot];
    }

    /// <summary>Plays a walking clip for a way. The feet keep up with the way as far as that looks natural.</summary>
    private void Walk(string gait, Vector2 way, Timing timing, float? speed)
    {
        if (timing.Seconds <= 0)
            throw new FormatException($"a way by {gait} needs its seconds");
        if (Strides.TryGetValue(gait, out var stride))
            speed ??= Math.Clamp(way.Length() / timing.Seconds / (stride * role.Size * _act.Scale.Rest.Y), 0.65f, 1.8f);
        _act.Body.Set(timing.Time, new(ClipOf(gait).Name, Loop: true, speed ?? 1, Mix: 0.15f), timing.Seconds);
        if (Math.Abs(way.X) > 0.2f)
            _act.Side.Set(timing.Time, Math.Sign(way.X));
    }
}
