using Newtonsoft.Json.Linq;

namespace Lumora.Story;

/// <summary>
/// Writes what a figure does in a staging as a skeleton that is based on its own: one joined clip for each shot, and one for the rest after it.
/// </summary>
internal static class StagedClips
{
    /// <summary>The seconds of the first shot, which is played once and is seen for as long as the player looks at the outfits.</summary>
    private const float Endless = 3600;

    public static JObject Write(Role role, List<Shot> shots)
    {
        var clips = new JObject();
        foreach (var shot in shots)
        {
            var act = shot.Acts.GetValueOrDefault(role) ?? new();
            clips[shot.Name] = Clip(act, shot.Name == Shot.Start ? Endless : shot.Length);
            clips[shot.LoopName] = Rest(act, shot.Length, role.Skeleton!);
        }
        var json = new JObject { ["clips"] = clips };
        if (AssetStore.AddressOf(role.Skeleton!) is { } from)
            json["from"] = from;
        return json;
    }

    /// <summary>Writes one round of the clip in which the figure rests, from where the shot has left it.</summary>
    private static JObject Rest(Act act, float length, SkeletonData skeleton)
    {
        var (rest, step) = (act.Next(length), act.Body.Rest);
        if (step is not { Loop: true, Speed: > 0, Clip: { } clip })
            return Clip(rest, 1);
        rest.Body.Set(0, step with { From = step.From + Math.Max(0, length - act.Body.Keys[^1].Time) * step.Speed });
        return Clip(rest, skeleton.FindClip(clip)!.Duration / step.Speed);
    }

    private static JObject Clip(Act act, float length) => new()
    {
        ["length"] = length,
        ["curve"] = "inOut",
        ["play"] = Keys(act.Body.Keys, static key => [key.Time, key.Value.Clip, How(key.Value)]),
        ["over"] = Keys(act.Face.Keys, static key => [key.Time, key.Value, new JObject { ["mix"] = 0 }]),
        ["slots"] = new JObject(act.Slots.Select(static slot => Part(slot.Key, "show", Keys(slot.Value.Keys, static key => [key.Time, key.Value])))),
        ["bones"] = new JObject(act.Bends.Select(static bend => Part(bend.Key, "turn", Turns(bend.Value)))),
        ["events"] = Keys(act.Events, static called => [called.Time, called.Name]),
    };

    private static JObject How(Act.Step step) => new() { ["loop"] = step.Loop, ["speed"] = step.Speed, ["from"] = step.From, ["mix"] = step.Mix };

    private static JArray Turns(Glide bend) =>
        Keys(bend.Changes.SelectMany(static c => (float[])[c.Timing.Time - 0.001f, c.Timing.End]).Append(0).Distinct().Order(), time => [time, bend.At(time).X]);

    private static JProperty Part(string name, string kind, JArray keys) => new(name, new JObject { [kind] = keys });

    private static JArray Keys<T>(IEnumerable<T> keys, Func<T, JArray> write) => [.. keys.Select(write)];
}
