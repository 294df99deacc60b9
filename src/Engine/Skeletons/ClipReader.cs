/*
 * Turns the JSON of clips into SkeletonClip objects and adds them to the given SkeletonData. For
 * each clip, ReadClip gathers key lines from the parts that move bones, slots, constraints, draw
 * order and meshes, then builds the clip from them. The fields hold the state of the clip at hand
 * and are set anew when ReadClip begins. Names are looked up in the data, so bones, slots,
 * constraints and skins must be there before Read is called. A name that is not found is reported
 * and reading goes on, while key times out of order or an empty list of keys throw a
 * FormatException.
 */
using System.Numerics;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>Reads the "clips" of a skeleton file. Their form is described at <see cref="SkeletonReader"/>.</summary>
internal sealed class ClipReader(SkeletonData data, float moveScale, string file, Action<string> report)
{
    private readonly List<KeyLine> _lines = [];
    private KeyCurve _curve = KeyCurve.Linear;
    private string _clip = "";

    public void Read(JToken? clips) => clips.ReadParts(file, (name, json) =>
    {
        var clip = ReadClip(name, (JObject)json);
        // A later clip of the same name takes the earlier one's place, at the end of the list.
        // Steps that were read before keep the clip object that they found then.
        data.ClipList.RemoveAll(taken => taken.Name == name);
        data.ClipList.Add(clip);
    });

    /// <summary>Reads up to four numbers of a list. Those that it leaves out keep the given values.</summary>
    public static Vector4 ToValues(JArray json, int first, Vector4 values)
    {
        // Stops at the first item that is no number, so a curve at the end of a key is not taken
        // for a value. With first = 1, [0.5, 10, 20, "in"] sets X to 10 and Y to 20 and leaves Z
        // and W as given.
        for (var i = 0; i < 4 && first + i < json.Count && json[first + i].Type is JTokenType.Integer or JTokenType.Float; i++)
            values[i] = (float)json[first + i];
        return values;
    }

    private SkeletonClip ReadClip(string name, JObject json)
    {
        _clip = name;
        _lines.Clear();
        json.Expect(report, $"clip {name}", "length", "curve", "play", "over", "bones", "slots", "constraints", "order", "deform", "events");
        // Has to be set before any keys are read, because Curves gives it to each key without a
        // curve of its own. Falling back to Linear keeps the last clip's curve from carrying over.
        _curve = json["curve"] is { } curve ? ReadCurve(curve) : KeyCurve.Linear;
        // OfType drops whichever of the two lists is missing, so there are none, one or two rows,
        // with "play" before "over".
        ClipRow[] rows = [.. new[] { json["play"], json["over"] }.OfType<JToken>().Select(steps => new ClipRow(Times(steps), [.. steps.Select(ReadStep)]))];
        _lines.AddRange(rows);
        json["bones"].ReadParts(file, (boneName, keys) =>
        {
            if (Found(data.FindBone(boneName), "bone", boneName) is { } bone)
                ReadBone(bone.Index, (JObject)keys);
        });
        json["slots"].ReadParts(file, (slotName, keys) =>
        {
            if (Found(data.FindSlot(slotName), "slot", slotName) is { } slot)
                ReadSlot(slot.Index, (JObject)keys);
        });
        json["constraints"].ReadParts(file, (constraintName, keys) =>
        {
            // Numbers that a key leaves out come from the constraint's setup, not from the key
            // before.
            if (Found(data.ConstraintList.Find(c => c.Name == constraintName), "constraint", constraintName) is { } constraint)
                AddValues(KeyKind.Constraint, data.ConstraintList.IndexOf(constraint), keys, k => ToValues(k, 1, constraint.Setup));
        });
        if (json["order"] is { } order)
            _lines.Add(new OrderKeys(Times(order), [.. order.Select(k => ReadOrder((JArray)k))]));
        foreach (var deform in json["deform"] ?? new JArray())
            ReadDeform((JObject)deform);
        ClipEvent[] events = [.. (json["events"] ?? new JArray()).Select(ReadEvent)];

        // The fallback is the latest end of a line or time of an event: 1.5 for a last key at 1.2
        // and an event at 1.5. DefaultIfEmpty makes it 0 for a clip without either, where Max
        // alone would throw. Events of the rows cannot count here, since EventsUntil needs the
        // length first.
        var length = json["length"].ToNumber(_lines.Select(static l => l.End).Concat(events.Select(static e => e.Time)).DefaultIfEmpty().Max());
        // The lines are copied because the next clip clears the list. OrderBy is stable, so at
        // equal times the clip's own events come before those of its rows.
        return new(name, length, [.. _lines], [.. events.Concat(rows.SelectMany(row => row.EventsUntil(length))).OrderBy(static e => e.Time)]);
    }

    private ClipRow.Step ReadStep(JToken key)
    {
        var how = key.ElementAtOrDefault(2) as JObject ?? [];
        how.Expect(report, $"clip {_clip}: a step", "loop", "mix", "speed", "from");
        // A step without a name plays the empty clip. So does one whose name is unknown, after a
        // report, which keeps the steps in line with their times.
        var clip = (string?)key[1] is { } name ? Found(data.FindClip(name), "clip", name) : null;
        return new(clip ?? SkeletonClip.Empty, (bool?)how["loop"] ?? false, how["mix"].ToNumber(data.Mix), how["speed"].ToNumber(1), how["from"].ToNumber(0));
    }

    private void ReadBone(int bone, JObject json)
    {
        json.Expect(report, $"clip {_clip}: a bone", "move", "turn", "scale", "shear");
        if (json["move"] is { } moves)
            AddValues(KeyKind.Move, bone, moves, k => ToValues(k, 1, default) * moveScale);
        if (json["turn"] is { } turns)
            AddValues(KeyKind.Turn, bone, turns, static k => ToValues(k, 1, default));
        // ReadScale spreads the first number over all values and then lays the written ones over
        // it: [0, 2] gives 2 and 2, [0, 2, 3] gives 2 and 3, and a key without numbers gives 1 and
        // 1.
        if (json["scale"] is { } scales)
            AddValues(KeyKind.Scale, bone, scales, ReadScale);
        if (json["shear"] is { } shears)
            AddValues(KeyKind.Shear, bone, shears, static k => ToValues(k, 1, default));
    }

    // A single number counts for both directions.
    private static Vector4 ReadScale(JArray key) => ToValues(key, 1, new(ToValues(key, 1, Vector4.One).X));

    private void ReadSlot(int slot, JObject json)
    {
        json.Expect(report, $"clip {_clip}: a slot", "color", "show");
        if (json["color"] is { } colors)
            AddValues(KeyKind.Color, slot, colors, static k => k[1].ToColor());
        if (json["show"] is { } names)
            _lines.Add(new ShowKeys(slot, Times(names), [.. names.Select(static k => (string?)k[1])]));
    }

    // Each key holds pairs of slots: the first of a pair moves right in front of the second.
    private int[] ReadOrder(JArray key)
    {
        // Each key starts from the slots' own order, so it does not build on the key before. Its
        // pairs do build on each other.
        var order = Enumerable.Range(0, data.SlotList.Count).ToList();
        for (var i = 1; i + 1 < key.Count; i += 2)
        {
            var (moved, below) = ((string)key[i]!, (string)key[i + 1]!);
            if (Found(data.FindSlot(moved), "slot", moved) is not { } slot || Found(data.FindSlot(below), "slot", below) is not { } other)
                continue;
            order.Remove(slot.Index);
            // The other slot's index is looked up after the removal, which may have shifted it.
            // Moving 0 in front of 2 in [0, 1, 2] leaves [1, 2], finds 2 at index 1 and inserts at
            // 2, which gives [1, 2, 0].
            order.Insert(order.IndexOf(other.Index) + 1, slot.Index);
        }
        return [.. order];
    }

    private void ReadDeform(JObject json)
    {
        var (slotName, meshName, skinName) = ((string)json["slot"]!, (string)json["mesh"]!, (string?)json["skin"]);
        var skin = skinName is null ? data.DefaultSkin : data.FindSkin(skinName);
        if (Found(data.FindSlot(slotName), "slot", slotName) is not { } slot || Found(skin?.Get(slot.Index, meshName) as MeshAttachment, "mesh", meshName) is not { } mesh)
            return;
        // A mesh gets its range of offsets once, with the first deform that names it, and further
        // clips share it. If DeformLength is 10, a mesh of 6 points takes 10 to 15 and the length
        // becomes 16.
        if (mesh.DeformStart < 0)
        {
            mesh.DeformStart = data.DeformLength;
            data.DeformLength += mesh.Shares.Length;
        }
        var keys = json["keys"]!;
        // Curves is told to look behind two items, because a list of two offsets has four numbers
        // and would otherwise pass for a curve.
        _lines.Add(new DeformKeys(mesh.DeformStart, Times(keys), [.. keys.Select(k => ReadOffsets(k, mesh.Shares.Length))], Curves(keys, 2)));
    }

    // The offsets are in the order of the net's points, from its lower left. Points behind the last one written stay.
    private Vector2[] ReadOffsets(JToken key, int count)
    {
        var offsets = new Vector2[count];
        var numbers = key.ElementAtOrDefault(1) as JArray ?? [];
        // A last number without a partner is ignored, as are pairs beyond the net's points.
        for (var i = 0; i + 1 < numbers.Count && i / 2 < count; i += 2)
            offsets[i / 2] = new Vector2((float)numbers[i], (float)numbers[i + 1]) * data.Scale;
        return offsets;
    }

    private static ClipEvent ReadEvent(JToken key)
    {
        var payload = key.ElementAtOrDefault(2);
        return new((string)key[1]!, (float)key[0]!, (string?)payload?["text"] ?? "", (int?)payload?["int"] ?? 0, (float?)payload?["float"] ?? 0);
    }

    private void AddValues(KeyKind kind, int target, JToken keys, Func<JArray, Vector4> read) =>
        _lines.Add(new ValueKeys(kind, target, Times(keys), [.. keys.Select(k => read((JArray)k))], Curves(keys)));

    private float[] Times(JToken keys)
    {
        float[] times = [.. keys.Select(static k => (float)k[0]!)];
        // Times must rise strictly, so two keys at the same time are refused too.
        for (var i = 1; i < times.Length; i++)
            if (times[i] <= times[i - 1])
                throw new FormatException($"the key at {times[i]} stands behind that at {times[i - 1]}");
        return times.Length > 0 ? times : throw new FormatException("a list of keys is empty");
    }

    /// <summary>
    /// The last item is a curve only if it stands behind the key's fixed items and has the form of
    /// one. Otherwise the clip's curve holds.
    /// </summary>
    private KeyCurve[] Curves(JToken keys, int behind = 1) =>
        [.. keys.Select(k => k.Count() > behind && k.Last is { } last && IsCurve(last) ? ReadCurve(last) : _curve)];

    private static bool IsCurve(JToken json) => json is JArray { Count: 4 } || (string?)(json as JValue) is "linear" or "step" or "in" or "out" or "inOut";

    /// <summary>
    /// Keys come here only after IsCurve, so an unknown name throws only when it is the clip's own
    /// curve.
    /// </summary>
    private static KeyCurve ReadCurve(JToken json) => json is JArray p
        ? new((float)p[0], (float)p[1], (float)p[2], (float)p[3])
        : (string?)json switch
        {
            "linear" => KeyCurve.Linear,
            "step" => KeyCurve.Step,
            "in" => KeyCurve.In,
            "out" => KeyCurve.Out,
            "inOut" => KeyCurve.InOut,
            _ => throw new FormatException($"{json} is no curve"),
        };

    /// <summary>
    /// Hands the result through, null included, so that callers can report and test in one
    /// expression.
    /// </summary>
    private T? Found<T>(T? found, string kind, string name) where T : class
    {
        if (found is null)
            report($"clip {_clip}: there is no {kind} {name}");
        return found;
    }
}
