/*
 * Checks that a TabView keeps one tab open and tells the contents about it in the right order,
 * also when requests arrive in the middle of a transition. Make builds a view whose contents are
 * SlowContent, and these either end their animations at once or put the ends into the static queue
 * Waiting. A test that sets the queue runs its steps itself and so decides when a transition goes
 * on. Open reads which contents are active, and Heard holds the calls they got.
 */
using Engine;
using Velmoran.UI;

namespace Velmoran.Tests;

public class TabsTests : UiTest
{
    [Test]
    public void OneTabIsOpenAtATime()
    {
        var view = Make(3);
        Assert.That(Open(view), Is.EqualTo("0"));
        view.Tabs[2].OnClick();
        // Clicking the open tab again must do nothing, so tab 2 opens once in the record below.
        view.Tabs[2].OnClick();
        Assert.That(Open(view), Is.EqualTo("2"));
        Assert.That(TakeHeard(), Is.EqualTo("0 opens, 0 open, 0 closes, 0 closed, 2 opens, 2 open"));

        // Without force the open tab is left alone. With it the tab opens again, and no close is
        // sent first.
        view.Show(2, false);
        Assert.That(Heard, Is.Empty);
        view.Show(2, true);
        Assert.That(TakeHeard(), Is.EqualTo("2 opens, 2 open"));

        view.SetActive(false);
        Assert.That(Open(view), Is.Empty);
        view.SetActive(true);
        Assert.That(Open(view), Is.EqualTo("2"));

        // The screen opens again. The tab stays open, and one click still counts once.
        view.Init();
        TakeHeard();
        view.Tabs[1].OnClick();
        Assert.That(TakeHeard(), Is.EqualTo("2 closes, 2 closed, 1 opens, 1 open"));
    }

    [Test]
    public void TheLastTabThatWasAskedForDuringATransitionOpensNext()
    {
        var view = Make(4);
        SlowContent.Waiting = new();
        view.Tabs[1].OnClick();
        view.Tabs[2].OnClick();
        // Tab 0 is still closing, so neither request can start yet. The later one replaces the
        // earlier: tab 1 opens fully and closes again, then 3 opens, and 2 is not heard of at all.
        view.Open(view.Tabs[3], true);
        Assert.That(Open(view), Is.EqualTo("0"));
        // A step that ends one animation can start the next and so add to the queue. The loop
        // therefore runs until the queue is empty, not for a fixed number of steps.
        while (SlowContent.Waiting.TryDequeue(out var step))
            step();
        Assert.That(Open(view), Is.EqualTo("3"));
        Assert.That(TakeHeard(), Is.EqualTo("0 opens, 0 open, 0 closes, 0 closed, 1 opens, 1 open, 1 closes, 1 closed, 3 opens, 3 open"));
    }

    [Test]
    public void ATabShownAtOnceWinsOverTheOneThatIsComing()
    {
        var view = Make(3);
        SlowContent.Waiting = new();
        view.Tabs[1].OnClick();
        // Shows tab 2 while 0 is still closing for 1. The ends still in the queue must not bring
        // tab 1 up afterwards.
        view.Show(2, false);
        while (SlowContent.Waiting.TryDequeue(out var step))
            step();
        Assert.That(Open(view), Is.EqualTo("2"));
        // A later click must still work, so the broken-off transition may not leave the view busy.
        view.Tabs[1].OnClick();
        while (SlowContent.Waiting.TryDequeue(out var step))
            step();
        Assert.That(Open(view), Is.EqualTo("1"));
    }

    [Test]
    public void AScreenThatClosedDuringATransitionOpensWithTabsThatWork()
    {
        var view = Make(3);
        SlowContent.Waiting = new();
        view.Tabs[1].OnClick();
        // The end of the closing animation stays in the dropped queue and is not run. Init has to
        // free the view from a transition that will not finish.
        SlowContent.Waiting = null;
        view.Init();
        Assert.That(Open(view), Is.EqualTo("0"));
        view.Tabs[2].OnClick();
        Assert.That(Open(view), Is.EqualTo("2"));
    }

    /// <summary>
    /// Lists each active content, so two open tabs would show up as "0 2" and fail the comparison.
    /// </summary>
    private static string Open(TabView view) =>
        string.Join(' ', view.Tabs.Where(t => t.Content.Object.Active).Select(t => t.Content.Name));

    private static TabView Make(int count)
    {
        // The field is static and may still hold the queue of an earlier test. It must be cleared
        // before Init, which opens the first tab and would otherwise wait for a step that nobody
        // runs.
        SlowContent.Waiting = null;
        var view = new SceneObject("Tabs").Add<TabView>();
        for (var i = 0; i < count; i++)
        {
            var tab = new SceneObject("Tab", view.Object).Add<Tab>();
            // The contents start inactive, so that the one that is active after Init was opened by
            // the view.
            tab.Content = new SceneObject($"{i}", view.Object, active: false).Add<SlowContent>();
            view.Tabs.Add(tab);
        }
        view.Init();
        return view;
    }

    /// <summary>Content whose animations end when the test says so, or at once.</summary>
    private sealed class SlowContent : TabContent
    {
        public static Queue<Action>? Waiting;

        protected override void PlayAnimationOpen(Tab? prevTab, Action? onComplete) => Play(() => base.PlayAnimationOpen(prevTab, onComplete));
        protected override void PlayAnimationClose(Tab? nextTab, Action? onComplete) => Play(() => base.PlayAnimationClose(nextTab, onComplete));

        protected override void OnOpenStart() => Heard.Add($"{Name} opens");
        protected override void OnOpenComplete() => Heard.Add($"{Name} open");
        protected override void OnCloseStart() => Heard.Add($"{Name} closes");
        protected override void OnCloseComplete() => Heard.Add($"{Name} closed");

        /// <summary>
        /// The base animation, which reports completion, is what gets postponed. The start calls
        /// are therefore recorded at once and the complete calls when the step runs.
        /// </summary>
        private static void Play(Action end)
        {
            if (Waiting is null)
                end();
            else
                Waiting.Enqueue(end);
        }
    }
}
