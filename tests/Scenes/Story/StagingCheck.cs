using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>Checks the rules that every shipped staging must keep, beyond being readable.</summary>
public static class StagingCheck
{
    private const float Shortest = 5, Longest = 16, LongestLastMishap = 21, LongestConfession = 27, Near = 0.3f, HalfAView = 10;

    // The one long tale, of the lamp, the key and the tram, which is all told in a bubble.
    private const string Confession = "Tale";

    private static readonly string[] Answers = ["L", "R", "AD"];

    public static IEnumerable<string> FaultsOf(Staging staging)
    {
        if (staging.Music == null || staging.Ambience == null)
            yield return "it needs a music and an ambience";
        // Taxi, party and limousine have no answer for a video. The two cars have only two choices, and the limousine counts them from 0.
        var isOpening = staging.Shots.All(static shot => shot.Name[0] != 'A');
        var first = staging.FindShot("Intro0") is null ? 1 : 0;
        var last = isOpening && staging.FindShot("Intro3") is null ? first + 1 : 3;
        var answersEach = isOpening ? 2 : Answers.Length;
        for (var stage = first; stage <= last; stage++)
        {
            var intro = staging.FindShot($"Intro{stage}");
            var answers = Answers.Select(answer => staging.FindShot(answer + stage)).OfType<Shot>().ToList();
            if (intro is null || answers.Count < answersEach)
                yield return $"stage {stage} needs an intro and {answersEach} answers";
            if (intro is not null && (intro.Sound == null || intro.Waiting == null || intro.Length < 2))
                yield return $"{intro.Name} needs sounds, a waiting sound and 2 seconds at least";
            foreach (var fault in answers.SelectMany(answer => FaultsOf(answer, staging.FindShot(answer.Name + Shot.Reaction))))
                yield return fault;
            var winners = answers.FindAll(static answer => !answer.Loses);
            if (answers.Count == answersEach && winners is not ([_] or [_, { Name: ['A', ..] }]))
                yield return $"of L{stage} and R{stage} one loses, and AD{stage} wins";
            else if (stage < 3 && winners is [var free, var paid])
                foreach (var role in staging.Roles.Where(role => !role.IsExtra && !EndsAlike(role, free, paid)))
                    yield return $"{role.Name} ends {paid.Name} otherwise than {free.Name}, and would jump when the next intro begins";
        }
    }

    private static IEnumerable<string> FaultsOf(Shot answer, Shot? reaction)
    {
        var length = answer.Length + (reaction?.Length ?? 0);
        var longest = answer.Name[^1] != '3' ? Longest
            : answer.Loses ? LongestLastMishap
            : answer.Acts.Keys.Any(static role => role.Name == Confession) ? LongestConfession : Longest;
        if (length < Shortest || length > longest)
            yield return $"{answer.Name} should last from {Shortest} to {longest} seconds";
        if (answer.Sound == null)
            yield return $"{answer.Name} is silent";
        // If an answer has two halves, the verdict falls between them.
        var reactions = answer.Acts.SelectMany(act => act.Value.Events.Where(e => e.Name == BaseSkeletonStageAnimation.ReactionEvent).Select(_ => act.Key.Name));
        if (reactions.ToList() is not [Staging.Nola] == reaction is null)
            yield return $"{answer.Name} needs exactly one reaction, the heroine's";
    }

    private static bool EndsAlike(Role role, Shot one, Shot other) => (EndOf(role, one), EndOf(role, other)) switch
    {
        (null, null) => true,
        ({ } a, { } b) => Vector2.Distance(a.At, b.At) < Near && Vector2.Distance(a.Scale, b.Scale) < 0.05f,
        _ => false,
    };

    /// <summary>Where the role stands at the end of the shot, or null if it is hidden or out of the picture.</summary>
    private static Stand? EndOf(Role role, Shot shot)
    {
        if (!shot.Acts.TryGetValue(role, out var act) || !act.IsShown.Rest || act.Alpha.Rest.X == 0)
            return null;
        var (at, camera) = (PlaceOf(role), PlaceOf(shot.Acts.Keys.First(static r => r.Name == Staging.Camera)));
        return role.Piece is null && Math.Abs(at.X - camera.X) > HalfAView ? null
            : new Stand(at) { Scale = act.Scale.Rest.AsVector2() * new Vector2(act.Side.Rest, 1) };

        Vector2 PlaceOf(Role someone) =>
            shot.Acts.TryGetValue(someone, out var its) ? its.Route.At(float.MaxValue, spot => new(spot.At + PlaceOf(spot.Holder!))).At : default;
    }
}
