/*
 * Reads the text of a staging into shots, roles and sounds. Lines with a time are only collected
 * as cues while a shot is open; CloseShot then sorts them and gives them to directors, or to
 * AddVoice for sounds. A new shot starts from the acts in which the shot before it in the story
 * ended, so that one must be closed first. When all lines are read, the voices become sounds and
 * the acts become clips of the figures' skeletons.
 */
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Lumora.Story;

/// <summary>Reads a staging line by line. A fault is reported with its line, and the other lines are still read.</summary>
internal sealed partial class StagingReader(AssetFile file)
{
    /// <summary>
    /// The orders that a staging gives to one role at one moment. If the role has several copies, they are for the copy with this number.
    /// </summary>
    private sealed record Cue(int Line, float Time, string Who, string Orders, int Copy, int Copies);

    private const StringSplitOptions Tidy = StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries;

    private readonly Staging _staging = new();
    private readonly List<Cue> _cues = [];
    /// <summary>
    /// Collected over the whole text, because a reaction adds its voices to the shot that it
    /// answers.
    /// </summary>
    private readonly Dictionary<Shot, JArray> _voices = [];
    private Casting _casting = null!;
    private Shot? _shot;

    public static Staging Read(AssetFile file) => new StagingReader(file).Read();

    /// <summary>
    /// "+Star*5/0.2" means five copies, 0.2 seconds apart. A gap can't be given without a number of
    /// copies.
    /// </summary>
    [GeneratedRegex(@"^(?<who>\+[\w/]+)(\*(?<copies>\d+)(/(?<gap>[\d.]+))?)?$")]
    private static partial Regex Extras { get; }

    [GeneratedRegex(@"^(Start|Clip|Suit|(?<kind>Intro)(?<stage>[0-3])|(?<kind>L|R|AD)(?<stage>[0-3])(?<half>Reaction)?)$")]
    private static partial Regex ShotName { get; }

    private Staging Read()
    {
        _casting = new(file, _staging);
        // Empty lines and remarks after "//" are skipped but still counted, so the reported
        // numbers match the text.
        foreach (var (index, line) in file.Text.Split('\n').Index())
            if (line.Split("//")[0].Trim() is { Length: > 0 } text)
                Try(index + 1, () => ReadLine(index + 1, text));
        // No heading follows the last shot, so its cues are carried out here. This must happen
        // before the sounds and clips are built.
        CloseShot();
        // This fault isn't caught here but goes to the caller of Read, unlike a fault in a line.
        if (_staging.Shots.Count == 0)
            throw new FormatException("there is no shot");
        foreach (var (shot, voices) in _voices)
            shot.Sound = SoundClip.FromRecipe(shot.Name, new JObject { ["voices"] = voices }.ToString());
        // Skeletons are replaced last, since the directors look up clips, bones and slots in the
        // figure's own skeleton, and the new one needs the acts of all shots.
        foreach (var role in _staging.Roles)
            if (role.Skeleton != null)
                role.Skeleton = SkeletonData.FromJson(file, StagedClips.Write(role, _staging.Shots));
        return _staging;
    }

    private void ReadLine(int line, string text)
    {
        switch (text.Split(' ', Tidy))
        {
            case ["music", var name]:
                _staging.Music = Sound(name);
                break;
            case ["ambience", var name]:
                _staging.Ambience = Sound(name);
                break;
            case ["waiting", var name] when _shot is not null:
                _shot.Waiting = Sound(name);
                break;
            case ["cast", var name, var what]:
                _casting.Add(name, what);
                break;
            case ["piece", var name, var path] when _shot is null:
                _staging.Roles.Add(new(name) { Piece = path });
                break;
            case ["==", var name, var length, .. var rest] when rest is [] or ["loses"]:
                OpenShot(name, Direction.ToNumber(length), rest is ["loses"]);
                break;
            case [var time, _, ..] when _shot is not null && Direction.IsNumber(time, out var second) && second >= 0:
                // A semicolon parts the cues of different roles, and a comma, later in Give, the
                // orders to one role.
                foreach (var cue in text[time.Length..].Split(';', Tidy))
                    AddCue(line, second, cue);
                break;
            default:
                throw new FormatException("this line is not understood");
        }
    }

    private void AddCue(int line, float time, string text)
    {
        if (time > _shot!.Length)
            throw new FormatException($"{_shot.Name} is over by then");
        // The orders keep the space after the name, which Give relies on when it puts a word in
        // front of them.
        var who = text.Split(' ')[0];
        var orders = text[who.Length..];
        if (Extras.Match(who) is not { Success: true, Groups: var extras })
        {
            _cues.Add(new(line, time, who, orders, 0, 1));
            return;
        }
        var copies = extras["copies"].Success ? (int)Direction.ToNumber(extras["copies"].Value) : 1;
        var gap = extras["gap"].Success ? Direction.ToNumber(extras["gap"].Value) : 0;
        // "+Star*3/0.2" at second 1 makes cues at 1, 1.2 and 1.4. Each becomes an extra of its
        // own, and "*0" makes none.
        for (var copy = 0; copy < copies; copy++)
            _cues.Add(new(line, time + copy * gap, extras["who"].Value, orders, copy, copies));
    }

    private void OpenShot(string name, float length, bool loses)
    {
        // Closing first completes the acts that the new shot may inherit. It also means that after
        // a refused name no shot is open, so the timed lines below are reported and don't slip
        // into the earlier shot.
        CloseShot();
        // True when the clip shot would not be alone: either it is there already, or it is about
        // to follow other shots.
        var isClip = _staging.FindShot(Shot.Clip) is not null || (name == Shot.Clip && _staging.Shots.Count > 0);
        if (ShotName.Match(name) is not { Success: true } match || _staging.FindShot(name) is not null || isClip)
            throw new FormatException($"no shot may be called {name} here");
        var before = name is Shot.Start or Shot.Clip ? null : ShotBefore(match) ?? throw new FormatException($"the shot before {name} must stand above it");
        _shot = new(name, length, loses);
        _staging.Shots.Add(_shot);
        // Roles go on from where they were left, but extras stay behind in their shot.
        foreach (var (role, act) in before?.Acts ?? [])
            if (!role.IsExtra)
                _shot.Acts[role] = act.Next(before!.Length);
        // Comes after the inheritance, so that ActOf makes new acts only for those who have none
        // yet.
        foreach (var role in _casting.AlwaysThere())
            _casting.ActOf(role, _shot);
    }

    /// <summary>
    /// Follows the story and not the order of the text: L2Reaction comes after L2, L2 and R2 both
    /// after Intro2, and Intro2 after the winning answer of stage 1.
    /// </summary>
    private Shot? ShotBefore(Match name)
    {
        var (kind, stage) = (name.Groups["kind"].Value, name.Groups["stage"].Value);
        if (name.Groups["half"].Success)
            return _staging.FindShot(kind + stage);
        // For Intro0 the character before '0' is '/', which ends no shot name, so the suit or the
        // start is used. Intro2 and Intro3 have no such way out and need a winner.
        return kind switch
        {
            "" => _staging.FindShot("Suit") ?? _staging.FindShot(Shot.Start),
            "Intro" => WinnerOf(stage[0] - 1) ?? (stage is "0" or "1" ? _staging.FindShot("Suit") ?? _staging.FindShot(Shot.Start) : null),
            _ => _staging.FindShot("Intro" + stage),
        };
    }

    /// <summary>
    /// The stage is a character code, compared with the last character of the name. Reactions don't
    /// end in a digit, so first halves are found, and then their reaction is preferred if there is
    /// one.
    /// </summary>
    private Shot? WinnerOf(int stage) => _staging.Shots.Find(shot => !shot.Loses && shot.Name[0] != 'I' && shot.Name[^1] == stage) is { } winner
        ? _staging.FindShot(winner.Name + Shot.Reaction) ?? winner
        : null;

    private void CloseShot()
    {
        if (_shot is not { } shot)
            return;
        // The sort is needed because delayed copies may fall behind later lines. It is stable, so
        // cues of the same time keep their written order. A fault ends its own cue, and the others
        // still run.
        foreach (var cue in _cues.OrderBy(static cue => cue.Time))
            Try(cue.Line, () => Give(cue, shot));
        _cues.Clear();
        _shot = null;
    }

    private void Give(Cue cue, Shot shot)
    {
        var (who, orders) = cue.Who switch
        {
            "sound" => (null, "sound" + cue.Orders),
            "reaction" => (Staging.Nola, "event " + BaseSkeletonStageAnimation.ReactionEvent + cue.Orders),
            "vibrate" => (Staging.Nola, "event vibration_" + cue.Orders.Trim()),
            _ => ((string?)cue.Who, cue.Orders),
        };
        // One director serves the whole cue, so all orders between its commas reach the same
        // extra. Asking RoleOf again would make another one.
        var director = who is null ? null : new Director(_casting, shot, _casting.RoleOf(who), cue.Copy, cue.Copies);
        foreach (var order in orders.Split(',', Tidy))
        {
            var direction = new Direction(cue.Time, order.Split(' ', Tidy));
            if (director is null)
                AddVoice(direction, shot);
            else
                director.Give(direction);
            // The order has already been carried out by now, so leftovers are reported but its
            // effect stays.
            direction.ExpectNoMore();
        }
    }

    /// <summary>Adds a sound to a shot. The sound of an answer goes on through its second half.</summary>
    private void AddVoice(Direction direction, Shot shot)
    {
        var name = direction.Word();
        // Loaded only to report a missing sound with this line; the recipe refers to it by name.
        Sound(name);
        // OpenShot lets a reaction in only after its first half, so that shot is found. If the
        // half lasts 4 seconds, a sound at 1.5 in the reaction is written at 5.5.
        var answer = shot.IsReaction ? _staging.FindShot(shot.Name[..^Shot.Reaction.Length])! : shot;
        var voice = new JObject { ["from"] = "Story/" + name, ["at"] = direction.Time + (shot.IsReaction ? answer.Length : 0) };
        foreach (var option in (string[])["volume", "pan"])
            if (direction.NumberOf(option) is { } value)
                voice[option] = value;
        // Fractions are cut off: 2.7 becomes 2.
        if (direction.NumberOf("up") is { } semitones)
            voice["up"] = (int)semitones;
        if (!_voices.TryGetValue(answer, out var voices))
            _voices[answer] = voices = [];
        voices.Add(voice);
    }

    private SoundClip Sound(string name) => file.Store.Load<SoundClip>("Sounds/Story/" + name) ?? throw new FormatException($"there is no sound {name}");

    /// <summary>
    /// Catches only FormatException, the kind thrown for faults in the text. Other exceptions end
    /// the reading.
    /// </summary>
    private void Try(int line, Action step)
    {
        try
        {
            step();
        }
        catch (FormatException e)
        {
            file.Store.Report($"{file.Name}({line}): {e.Message}");
        }
    }
}
