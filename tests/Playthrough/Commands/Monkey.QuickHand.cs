using Lumora.Data;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Playthrough;

// The second way to play uses no keys. The sensible player plays on, and another hand strikes whenever something begins or ends.
public sealed partial class Monkey
{
    private const string Confusion = "confusion", Standstill = "standstill";
    private const double LongestStandstill = 30, LongestLull = 5;

    /// <summary>Where things were when the hand last reached for them.</summary>
    private readonly Dictionary<string, Vector2> _known = [];
    private Sight _sight = new();
    private Payments _payments = null!;
    private Deafness _deafness = new();
    private readonly Blinks _blinks = new();
    private Belongings? _owned;
    private int _changes;

    private Way QuickWay => new(Meddle, 240, [1 / 30.0, 1 / 12.0], 1 / 12.0, Restarts: 12);

    /// <summary>The length of all play in the second way, in seconds of the game's time.</summary>
    public double Played { get; private set; }

    private void Watch()
    {
        Played += Clock.RealDelta;
        _sight.Look();
        _payments.Check();
        _deafness.Check();
        _blinks.Look();
    }

    /// <summary>Follows everything that begins or ends in a launch. Called at each one.</summary>
    private void ListenForChanges()
    {
        (_sight, _payments, _deafness, _owned) = (new(), new(), new(), null);
        SensiblePlayer.IsDisturbed = false;
        FollowViews<BasePage>();
        FollowViews<BasePopup>();
        FollowViews<BaseMessageBox>();
        TutorialStep.Started += step => Change($"the lesson {step.TutorialId} comes to {step.GetType().Name}");
        TutorialController.RunnerCompleted += lesson => Change($"the lesson {lesson.Id} is over");
        PlayerDataManager.CurrencyReceived += gain => Change($"{gain.Amount} {gain.Currency} come from {gain.GamePlacement}");
        PlayerDataManager.CurrencySpent += _ => _changes++;
        TasksMechanics.TaskCompletedStatic += _ => _changes++;
    }

    private void FollowViews<T>() where T : RegisteredView<T>, IViewKind
    {
        RegisteredView<T>.OpenStart += view => Change($"{view.Type.Name} opens");
        RegisteredView<T>.OpenComplete += _ => _changes++;
        RegisteredView<T>.CloseStart += view => Change($"{view.Type.Name} closes");
        RegisteredView<T>.CloseComplete += _ => _changes++;
    }

    private void Change(string what)
    {
        diary.Write($"    {what}");
        _changes++;
    }

    private async Task Meddle(double seconds)
    {
        var end = Clock.RealTime + seconds;
        SensiblePlayer.IsDisturbed = true;
        var strikes = StrikeUntil(end);
        // Every second time the player is after something that is paid and given as a whole.
        _she.Spending = _chance.Next(2) == 0 ? new(_she) { Deal = Any(Deal.All) } : null;
        // Now and then the hand is alone, or begins behind any of the doors at home.
        while (Clock.RealTime < end && _chance.Next(6) > 0)
            try
            {
                if (_chance.Next(3) == 0)
                    await Stroll();
                await _she.PlayUntil(() => Clock.RealTime > end);
            }
            // Things vanish while the player reaches for them. Undisturbed afterwards, the player must be able to go on.
            catch (Exception e) when (e is not OperationCanceledException)
            {
                diary.Write($"the player is confused: {e.Message.Split('\n')[0]}");
                diary.Count(Confusion);
            }
        await strikes;
        _she.Spending = null;
        SensiblePlayer.IsDisturbed = false;
    }

    private async Task StrikeUntil(double end)
    {
        while (Clock.RealTime < end)
        {
            var (seen, next) = (_changes, Clock.RealTime + _chance.NextDouble() * LongestLull);
            await Wait.Until(() => _changes != seen || Clock.RealTime > next, Game.Running);
            await Wait.RealSeconds(Math.Pow(_chance.NextDouble(), 2), Game.Running);
            for (var blows = 1 + _chance.Next(_chance.Next(1, 5)); blows > 0 && Clock.RealTime < end; blows--)
            {
                await _she.Reach(QuickGesture);
                await Wait.RealSeconds(_chance.NextDouble() * 0.3, Game.Running);
            }
            // Now and then nobody touches what has begun, and it comes to its end.
            if (_chance.Next(3) == 0)
                await _she.Reach(() => Wait.RealSeconds(_chance.NextDouble() * LongestLull, Game.Running));
        }
    }

    private Task QuickGesture()
    {
        CountAction();
        var (name, place) = Something();
        return _chance.Next(10) switch
        {
            < 5 => Note($"taps {name} at {place:0}", _mouse.Tap(place)),
            < 7 => TapOnTheWayOut(name, place),
            7 => Note($"drums on {name} at {place:0}", DrumThrough(place)),
            8 => Drag(_mouse, place, Something().Place),
            _ => Note($"drags {name} from {place:0}", _mouse.Drag(_chance.NextDouble() / 3, place, Anywhere())),
        };
    }

    /// <summary>Taps a thing right before or right after a button that closes the view. What has begun must come to its end all the same.</summary>
    private async Task TapOnTheWayOut(string name, Vector2 place)
    {
        List<(string Name, Vector2 Place)> taps = [(name, place)];
        if (Touching.Places().FindAll(static thing => Touching.IsWayOut(thing.Name)) is [_, ..] ways)
            taps.Insert(_chance.Next(2), Any(ways));
        diary.Write($"monkey taps {string.Join(" and at once ", taps.Select(static tap => $"{tap.Name} at {tap.Place:0}"))}");
        foreach (var tap in taps)
        {
            await _mouse.Tap(tap.Place);
            await Wait.Frames(_chance.Next(1, 4), Game.Running);
        }
    }

    /// <summary>Taps one place several times, whatever appears there meanwhile.</summary>
    private async Task DrumThrough(Vector2 place)
    {
        for (var taps = _chance.Next(2, _chance.Next(3) == 0 ? 15 : 4); taps > 0; taps--)
        {
            await _mouse.Tap(place);
            await Wait.RealSeconds(_chance.NextDouble() * 0.4, Game.Running);
        }
    }

    /// <summary>Something to tap, with the same chance for each kind of thing. It may already be gone, as a hand is often late, or be the place that
    /// was tapped last.</summary>
    private (string Name, Vector2 Place) Something()
    {
        if (_chance.Next(8) == 0)
            return ("whatever lies there", Anywhere());
        if (_chance.Next(8) == 0)
            return ("the same place again", Input.MousePosition);
        if (_chance.Next(5) == 0 && _known.Count > 0)
        {
            var (name, place) = _known.ElementAt(_chance.Next(_known.Count));
            return ($"the place of {name}", place);
        }
        var chosen = Any(Any(Touching.Places().GroupBy(static thing => thing.Name).ToList()).ToList());
        _known[chosen.Name] = chosen.Place;
        return chosen;
    }

    /// <summary>Lets the sensible player go on undisturbed. When nothing changes, the player tries whatever can be touched.</summary>
    private async Task Lead(Func<bool> isDone)
    {
        _sight.Renew();
        while (true)
        {
            await _she.PlayUntil(() => isDone() || (isQuick && _sight.Stands > LongestStandstill));
            if (isDone())
                return;
            diary.Write("all stands still, and the player tries whatever can be touched");
            diary.Count(Standstill);
            await Touching.FindWayOut(_she, () => _sight.Stands < 1);
        }
    }

    /// <summary>Checks that no tap has taken away what lasts, such as a generator, a look or a furnished room.</summary>
    private void CheckBelongings()
    {
        var now = Belongings.Read(isActing: false);
        if (_owned?.Lasting().LostIn(now, damagedFile: null) is [_, ..] lost)
            throw new Finding($"The player has lost {string.Join(", ", lost)}");
        _owned = now;
    }
}
