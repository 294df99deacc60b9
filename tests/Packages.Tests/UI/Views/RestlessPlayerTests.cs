/*
 * Puts the views under 200 random steps and then checks that they can come to rest. The seed fixes
 * the choices, so a failing case can be repeated. Afterwards the test completes whatever is
 * pending and closes what comes up, and expects no blocker, no change in progress, an empty stack
 * and queue, and one open page. Parameters from Waiting track whether each request has ended, and
 * StepInside acts from within their callbacks.
 */
using Velmoran.UI;

namespace Velmoran.Tests;

/// <summary>Opens, closes, unloads and breaks views in any order, also from inside each other's events.</summary>
public class RestlessPlayerTests : ViewTest
{
    /// <summary>
    /// Holds the parameters whose request has not yet ended in Closed, Rejected or Dropped.
    /// </summary>
    private readonly HashSet<ViewParam> _waiting = [];
    private Random _random = new();
    private Action[] _steps = [];
    /// <summary>
    /// Stops a step that StepInside takes from setting off another one through its own callbacks.
    /// </summary>
    private bool _isInside;

    [Test]
    public void InTheEndTheScreenAnswersAgain([Range(1, 40)] int seed)
    {
        _random = new(seed);
        _waiting.Clear();
        ExpectedErrors.AddRange(["a fault", "LoadingPage: not registered"]);
        BasePage.LoadingPagePath = "Trials/PageLoading";
        Run.Play(BasePage.LoadLoadingPageAsync);
        BasePage.Open<PageMain>();
        Run.Step(2);

        Type[] popups = [typeof(PopupA), typeof(PopupB), typeof(PopupC)], boxes = [typeof(BoxA), typeof(BoxB), typeof(BoxC)];
        Type[] pages = [typeof(PageA), typeof(PageB), typeof(PageC), typeof(PageMain)];
        string[] settings = ["{}", """{ "_unloadOnClose": false }""", """{ "_openAbilityBehaviour": { "$type": "RestlessPlayerTests.SlowGate" } }"""];
        // The order matters: StepInside picks from the first twelve, which end with destroying a
        // page. A step that runs frames has to stay behind them.
        _steps =
        [
            () => BasePopup.Open(Any(popups), Waiting(), _random.Next(2) == 0),
            () => BaseMessageBox.Open(Any(boxes), Waiting()),
            () => BasePage.Open(Any(pages), Waiting()),
            BasePopup.CloseLast,
            BaseMessageBox.CloseLast,
            BasePage.CloseLast,
            () => BasePopup.CloseAll(null),
            () => BaseMessageBox.CloseAll(null),
            () => BasePage.OpenLoadingPage(Waiting()),
            () => BasePopup.Top?.Object.Destroy(),
            () => BaseMessageBox.Top?.Object.Destroy(),
            () => BasePage.GetPage(Any(pages[..3]))?.Object.Destroy(),
            () => Set(Any([.. popups, .. boxes]), Any(settings)),
            () => Stage.Faults[Any(["create", "beforeOpen", "onOpenStart", "playOpen()", "onCloseStart", "playClose()"])] = static () => throw new InvalidDataException("a fault"),
            () => Stage.IsQuick = !Stage.IsQuick,
            () => EndWaits(_random.Next(4) > 0),
            () => EndWaits(true),
            () => Run.Step(),
            () => Run.Step(2),
        ];
        for (var i = 0; i < 200; i++)
            Any(_steps)();

        (_steps, Stage.IsQuick) = ([static () => { }], true);
        // The steps are now a single empty action, so callbacks still pending change nothing more.
        // Many rounds are needed because closing one view can bring up the next, which may have to
        // load and open before it can be closed.
        for (var i = 0; i < 100; i++)
        {
            EndWaits(true);
            BaseMessageBox.CloseLast();
            BasePopup.CloseLast();
            Run.Step(2);
        }
        Assert.That((Blockers, BasePage.OpenInProgress, BasePopup.IsStackEmpty, BaseMessageBox.IsCloseValid, BaseMessageBox.OpenQueue.Length), Is.EqualTo((0, false, true, false, 0)));
        Assert.That(BasePage.Pages.Values.Count(p => p != null && BasePage.IsOpened(p)), Is.EqualTo(1));
        Assert.That(_waiting, Has.Count.LessThan(2), "only the page on screen has not ended");
    }

    private T Any<T>(T[] choices) => choices[_random.Next(choices.Length)];

    private static void EndWaits(bool isDownloaded)
    {
        // Completing a wait can start another one, so both queues are drained until empty. A
        // download that begins during the second loop is left for the next call.
        while (SlowGate.Downloads.TryDequeue(out var download))
            download.SetResult(isDownloaded);
        while (Stage.Running.TryDequeue(out var complete))
            complete();
    }

    /// <summary>Creates parameters that wait for the end of their request, and now and then do something in the middle of it.</summary>
    private ViewParam Waiting()
    {
        var param = new ViewParam();
        _waiting.Add(param);
        // Removal is assigned before StepInside may be added, so a request is already off the list
        // when its Closed callback takes a further step.
        param.Closed = param.Rejected = param.Dropped = () => _waiting.Remove(param);
        if (_random.Next(4) == 0)
            param.Opened += StepInside;
        if (_random.Next(4) == 0)
            param.Closed += StepInside;
        return param;
    }

    private void StepInside()
    {
        if (_isInside)
            return;
        _isInside = true;
        // Leaves out the steps that run frames, because frames cannot run inside one another.
        Any(_steps[..Math.Min(_steps.Length, 12)])();
        _isInside = false;
    }

    public sealed class SlowGate : OpenAbilityBehaviour
    {
        /// <summary>
        /// Static, so that EndWaits reaches the downloads of instances which are created from the
        /// settings text.
        /// </summary>
        public static Queue<TaskCompletionSource<bool>> Downloads { get; } = new();

        public override Task<bool> IsDownloaded() => Task.FromResult(false);

        public override Task<bool> TryDownload()
        {
            Downloads.Enqueue(new());
            return Downloads.Last().Task;
        }
    }
}
