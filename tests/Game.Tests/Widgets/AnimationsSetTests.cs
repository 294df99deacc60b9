/*
 * Checks how an AnimationsSet plays its members: after which delay, together or in turn, and what
 * happens when a member is missing or the set changes during play. The set's ShowStart handler and
 * the Noted members write to one shared list, whose order is what the tests compare.
 */
namespace Lumora.Tests;

public class AnimationsSetTests : GameTest
{
    private readonly List<string> _heard = [];
    private AnimationsSet _set = null!;

    [SetUp]
    public void MakeSet()
    {
        _heard.Clear();
        _set = new SceneObject("Set").Add<AnimationsSet>();
        _set.ShowStart += () => _heard.Add("start");
    }

    /// <summary>
    /// The caller's delay and the set's own are added, and a negative sum counts as none: 0.3 + 0.2
    /// waits 0.5 seconds, -0.5 + 0.2 = -0.3 starts at once.
    /// </summary>
    [TestCase(0.3f, 0.2, 0.5)]
    [TestCase(0, 0.4, 0.4)]
    [TestCase(-0.5f, 0.2, 0)]
    [TestCase(0, 0, 0)]
    public void BothDelaysAddUpBeforeAnyMemberBegins(float callers, double own, double expected)
    {
        Json.Overwrite(_set, $$"""{ "_showParam": { "_delay": {{own}} } }""");
        _set.AddRange([Member("a", 1), Member("b", 1)]);
        _set.DoShow(callers);
        var ms = 0;
        // Each step is one millisecond, so the number of steps until the first entry is the delay,
        // give or take one.
        for (; _heard.Count == 0; ms++)
            Run.Step(1, 0.001);
        Assert.That(ms, Is.EqualTo(expected * 1000).Within(1));
        Assert.That(_heard, Is.EqualTo(["start", "a", "b"]));
    }

    [Test]
    public void MembersPlayTogetherOrInTurn() => Run.Play(async () =>
    {
        _set.AddRange([Member("a", 0.2f), Member("b", 0.1f)]);
        await _set.DoShow(0);
        // Both begin at once and b, at 0.1 seconds, ends before a at 0.2. In turn, b begins only
        // after a is done.
        Assert.That(TakeHeard(), Is.EqualTo("start a b b-done a-done"));

        _set.ShowParams.Sequential = true;
        await _set.DoShow(0);
        Assert.That(TakeHeard(), Is.EqualTo("start a a-done b b-done"));

        _set.Clear();
        // An empty set is finished by the time DoShow returns, but still announces its start.
        Assert.That(_set.DoShow(0).IsCompletedSuccessfully);
        Assert.That(TakeHeard(), Is.EqualTo("start"));
    });

    [Test]
    public void AMissingMemberFailsItsSetAndNoOther()
    {
        var good = new SceneObject("Good").Add<AnimationsSet>();
        good.Add(Member("c", 0.1f));
        // The null stands between two members: a has already begun and plays to its end, b is
        // never reached, and the failure ends up in the task of this set alone.
        _set.AddRange([Member("a", 0.1f), null!, Member("b", 0.1f)]);
        var (bad, other) = (_set.DoShow(0), good.DoShow(0));
        Run.Step(10);
        Assert.That(bad.Exception?.InnerException, Is.InstanceOf<NullReferenceException>());
        Assert.That(other.IsCompletedSuccessfully);
        Assert.That(TakeHeard(), Is.EqualTo("start a c a-done c-done"));
    }

    [Test]
    public void ChangingASetThatPlaysInTurnStopsItAtTheNextStep()
    {
        _set.ShowParams.Sequential = true;
        _set.AddRange([Member("a", 0.1f), Member("b", 0.1f)]);
        var show = _set.DoShow(0);
        // Added while a is playing. The set notices only when it goes on to the next member, so a
        // still finishes and b never begins.
        _set.Add(Member("c", 0.1f));
        Run.Step(30);
        Assert.That(show.Exception?.InnerException, Is.InstanceOf<InvalidOperationException>());
        Assert.That(TakeHeard(), Is.EqualTo("start a a-done"));
    }

    private string TakeHeard()
    {
        var heard = string.Join(' ', _heard);
        // The list is emptied and not replaced, because the members hold a reference to it.
        _heard.Clear();
        return heard;
    }

    private Noted Member(string name, float seconds)
    {
        var member = new SceneObject(name).Add<Noted>();
        (member.Heard, member.Seconds) = (_heard, seconds);
        return member;
    }

    private sealed class Noted : BaseUiAnimation
    {
        public List<string> Heard = null!;
        public float Seconds;

        public override void Hide() => Heard.Add($"{Name} hidden");
        public override void Show() => Heard.Add($"{Name} shown");
        public override Task DoHide(float delay) => DoShow(delay);

        /// <summary>
        /// The name is noted before the first await, so it appears as soon as the set calls the
        /// member. That makes the order of the calls visible.
        /// </summary>
        public override async Task DoShow(float delay)
        {
            Heard.Add(Name);
            await Wait.Seconds(delay + Seconds, Alive);
            Heard.Add($"{Name}-done");
        }
    }
}
