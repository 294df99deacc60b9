/*
 * Checks how pages replace one another on a stack whose bottom is the main page. BasePage.Open and
 * CloseLast start a change that closes the page on screen, then opens the next, and refuses other
 * requests until it is over. The set-up loads the pages and opens PageMain, so each test begins
 * there with an empty record. With Stage.IsQuick true and pages loaded, Go and Back see the
 * finished change at once; with it false, a test completes the animations itself and can look in
 * between. SetGate does the same for downloads.
 */
using Engine;
using Velmoran.UI;

namespace Velmoran.Tests;

public class PageTests : ViewTest
{
    private sealed class Advertisement : IBeforePageTransitionFunc
    {
        /// <summary>
        /// The change stays held until a test sets this result.
        /// </summary>
        public readonly TaskCompletionSource Seen = new();
        public Task GetFunc(View? view) => Seen.Task;
    }

    [SetUp]
    public void OpenTheMainPage()
    {
        // PageLoading is left out because the tests that need it load it through LoadingPagePath
        // and LoadLoadingPageAsync.
        Run.Play(() => BasePage.LoadAllAsync(static type => type != typeof(PageLoading)));
        BasePage.Open<PageMain>();
        Stage.Told.Clear();
    }

    [Test]
    public void AChangeOfPagesComesInItsOrder()
    {
        BasePage.Open<PageA>(Param("a"));
        Stage.Told.Clear();
        Listen<BasePage>();
        BasePage.TransitionStart += (from, to) => Stage.Told.Add($"from {from?.Type.Name} to {to?.Type.Name}");
        BasePage.TransitionComplete += (from, to) => Stage.Told.Add($"{to?.Type.Name} is there, blockers: {Blockers}, {from?.Type.Name} active: {from?.Object.Active}");
        BasePage.Open<PageB>(Param("b"));

        // The whole opening of PageB is nested in the close of PageA, between onCloseComplete and
        // CloseComplete. A handler of CloseComplete or Closed can therefore count on the next page
        // being up already. By TransitionComplete the old page is inactive and the blocker is
        // gone.
        Assert.That(Told, Is.EqualTo(
            "from PageA to PageB a.Close PageA.CloseStart PageA.onCloseStart PageA.playClose(PageB) PageA.onCloseComplete " +
            "b.Open PageB.OpenStart PageB.beforeOpen PageB.onOpenStart PageB.playOpen(PageA) PageB.onOpenComplete " +
            "PageB is there, blockers: 0, PageA active: False PageB.OpenComplete b.Opened PageA.CloseComplete a.Closed"));
    }

    [Test]
    public void PagesLieInAStack()
    {
        Assert.That(Go<PageA>(), Is.EqualTo("PageA"));
        Assert.That(Go<PageB>(), Is.EqualTo("PageB"));
        Assert.That(Go<PageC>(), Is.EqualTo("PageC"));
        Stage.Told.Clear();
        // PageA lies deeper in the stack, so opening it cuts the stack back: PageMain, PageA,
        // PageB, PageC becomes PageMain, PageA. PageB leaves without any event, since it had
        // closed when PageC came.
        Assert.That(Go<PageA>(), Is.EqualTo("PageA"));
        Assert.That(Told, Does.Contain("PageC.onCloseStart").And.Not.Contain("PageB"), "only the page on screen closes");
        Assert.That(Go<PageC>(), Is.EqualTo("PageC"));
        Assert.That(Back(), Is.EqualTo("PageA"));
        Assert.That(Back(), Is.EqualTo("PageMain"));
        Assert.That((Back(), BasePage.OpenInProgress), Is.EqualTo(("PageMain", false)), "nothing lies below home");
        Go<PageA>();
        Go<PageB>();
        // Opening the main page cuts the stack the same way, so PageA is no longer in it.
        Assert.That((Go<PageMain>(), BasePage.TopPage?.Type, BasePage.IsPageInStack<PageA>()), Is.EqualTo(("PageMain", typeof(PageMain), false)));
        BasePage.TopPage!.Close();
        Assert.That(Run.Log[^1].Text, Is.EqualTo("Main page close impossible"));
    }

    [Test]
    public void WhileAChangeRunsNothingElseBegins()
    {
        Stage.IsQuick = false;
        BasePage.Open<PageA>();
        BasePage.Open<PageB>(Param("b"));
        BasePage.Close(typeof(PageA));
        // The refused Open logs first and the refused Close last, hence the two entries counted
        // from the end.
        Assert.That((Told.EndsWith("b.Dropped"), Run.Log[^2].Text, Run.Log[^1].Text), Is.EqualTo((true, "[PageStack] Request on open PageB rejected, transition in progress.", "Transition in progress")));
    }

    [Test]
    public void ButtonsOfAPageRestFromTheLoadOfTheNextOneUntilThatIsOpen()
    {
        var place = OnScreen(default, Page);
        Box<Button>("Price", Page);
        // Destroying the instance forces Open to load PageA again, which makes the loading phase
        // visible. The buttons already rest in that phase although OpenInProgress is still false,
        // so the flag alone doesn't tell whether the player can press.
        BasePage.GetPage<PageA>()!.Object.Destroy();
        Stage.IsQuick = false;
        BasePage.Open<PageA>();
        Assert.That((BasePage.OpenInProgress, CanPress()), Is.EqualTo((false, false)), "it is loaded");
        Run.Step(2);
        Assert.That((BasePage.OpenInProgress, CanPress()), Is.EqualTo((true, false)), "the old one closes");
        // Stage.Running holds the completions of the running animations in the order they began:
        // first the close of PageMain, then the open of PageA.
        Stage.Running.Dequeue()();
        Assert.That(CanPress(), Is.False, "the new one opens");
        Stage.Running.Dequeue()();
        Assert.That((BasePage.OpenInProgress, CanPress()), Is.EqualTo((false, true)));

        bool CanPress() => CameraManager.Raycast(place).Controls.Length > 0;
    }

    [Test]
    public void APageWhoseDownloadEndsDuringAChangeIsRefused()
    {
        SetGate(typeof(PageA), out var gate);
        BasePage.Open<PageA>(Param("a"));
        Stage.IsQuick = false;
        BasePage.Open<PageB>();
        gate.SetResult(true);
        // The change to PageB is still running here, as its animations are held. TopPage names
        // PageB all the same, because the stack changes before the change is complete.
        Assert.That((Told.EndsWith("a.Dropped"), BasePage.TopPage?.Type, BasePage.IsPageInStack<PageA>()), Is.EqualTo((true, typeof(PageB), false)));
    }

    [TestCase("gate", "[PageStack] Request on open PageA rejected, viewConfig.IsDownloaded returned false.", "a.Rejected")]
    [TestCase("template", "[PageStack] Request on open PageA rejected, load failed.", "a.Rejected")]
    [TestCase("open", "[PageStack] Request on open PageA rejected, already opened.", "a.Dropped")]
    [TestCase("settings", "ViewConfigMissingException: There are no settings for PageA", "a.Dropped")]
    public void ARefusedPageChangesNothing(string reason, string line, string told)
    {
        // Covers all four cases; a case raises just those that belong to it.
        ExpectedErrors.AddRange(["Nowhere", "Can't load page - PageA", "no settings"]);
        if (reason == "open")
            BasePage.Open<PageA>();
        else if (reason == "settings")
            ViewConfig.ConfigsMap[typeof(PageA)] = null;
        else if (reason == "gate")
        {
            SetGate(typeof(PageA), out var gate);
            gate.SetResult(false);
        }
        else
        {
            // With a loaded instance the broken path would not be read, so the instance has to go
            // first.
            BasePage.GetPage<PageA>()!.Object.Destroy();
            BasePage.TypePath[typeof(PageA)] = "Trials/Nowhere";
        }
        var page = OnScreen();
        Stage.Told.Clear();
        BasePage.Open<PageA>(Param("a"));
        // A request that fails at the gate or in loading ends with Rejected; one for a page
        // already open, or without settings, ends with Dropped. The page seen before must still be
        // there, and the Go below shows that a later request isn't held up by the refusal.
        Assert.That((Told, OnScreen(), Run.Log[^1].Text, BasePage.OpenInProgress, Blockers), Is.EqualTo((told, page, line, false, 0)));
        Assert.That(Go<PageB>(), Is.EqualTo("PageB"));
    }

    [Test]
    public void AnAdvertisementAndAFadeHoldTheChangeUp()
    {
        var advertisement = new Advertisement();
        var fade = new TaskCompletionSource();
        BasePage.BeforePageTransitionFunc = advertisement;
        BasePage.SetBeforePageOpenFunc(() => fade.Task);
        BasePage.Open<PageA>();
        // The first hook runs before PageMain begins to close, so nothing has been told yet, but
        // input is blocked already. The second hook runs between the close of the old page and the
        // opening of the new one.
        Assert.That((Told, Blockers), Is.EqualTo(("", 1)));
        advertisement.Seen.SetResult();
        Assert.That(Told, Does.EndWith("PageMain.onCloseComplete"));
        fade.SetException(new InvalidDataException("a fault"));
        ExpectedErrors.Add("a fault");
        Assert.That((OnScreen(), BasePage.OpenInProgress, Blockers), Is.EqualTo(("PageA", false, 0)), "a hook that fails is over");
    }

    [TestCase("closing", "PageB")]
    [TestCase("opening", "PageA")]
    [TestCase("open", "PageA")]
    public void ThePlayerIsNotLeftBeforeAnEmptyScreenWhenAPageIsDestroyed(string which, string seen)
    {
        Go<PageA>();
        // With held animations the change stops halfway. In the case "closing" PageA is still
        // leaving, and in "opening" its close is completed below so that PageB is on its way in.
        Stage.IsQuick = which == "open";
        BasePage.Open<PageB>();
        if (which == "opening")
            BasePage.GetPage<PageA>()!.CompleteAnimationClose();
        Stage.IsQuick = true;
        (which == "closing" ? BasePage.GetPage<PageA>() : (BasePage?)BasePage.GetPage<PageB>())!.Object.Destroy();
        // Losing the page that leaves lets the change go on to PageB. Losing the page that comes,
        // or the one already open, brings back PageA from below.
        Assert.That((OnScreen(), BasePage.OpenInProgress, Blockers), Is.EqualTo((seen, false, 0)));
        Assert.That(Go<PageC>(), Is.EqualTo("PageC"));
    }

    [Test]
    public void GoingBackLoadsAPageThatIsGone()
    {
        Go<PageA>();
        Go<PageB>();
        // The stack remembers PageA although its instance is gone, so going back has to load it.
        // The change counts as begun during that load, and the second CloseLast is refused.
        BasePage.GetPage<PageA>()!.Object.Destroy();
        BasePage.CloseLast();
        BasePage.CloseLast();
        Assert.That(Run.Log[^1].Text, Is.EqualTo("Transition in progress"));
        Run.Step(2);
        Assert.That((OnScreen(), BasePage.IsPageInStack<PageA>()), Is.EqualTo(("PageA", true)));

        Go<PageB>();
        BasePage.GetPage<PageA>()!.Object.Destroy();
        // Without its path PageA can't be loaded again. The failed step back must leave PageB on
        // top and end the change.
        BasePage.TypePath.Remove(typeof(PageA));
        ExpectedErrors.Add("[Page] Page with type PageA is missing");
        Assert.That((Back(), BasePage.TopPage?.Type, BasePage.OpenInProgress), Is.EqualTo(("PageB", typeof(PageB), false)), "nowhere to go, so everything stays");
    }

    [Test]
    public void TheLoadingPageClearsTheScreenAndGoesForGood()
    {
        BasePage.LoadingPagePath = "Trials/PageLoading";
        Run.Play(() => Task.WhenAll(BasePage.LoadLoadingPageAsync(), BasePage.LoadLoadingPageAsync()));
        Run.Play(() => Task.WhenAll(BasePopup.LoadAsync(typeof(PopupA)), BaseMessageBox.LoadAsync(typeof(BoxA))));
        Go<PageA>();
        BasePopup.Open<PopupA>();
        BaseMessageBox.Open<BoxA>();
        BasePage.OpenLoadingPage();
        Assert.That((OnScreen(), BasePage.IsStackEmpty, BasePopup.Top, BaseMessageBox.Top), Is.EqualTo(("PageLoading", true, (BasePopup?)null, (BaseMessageBox?)null)));

        Go<PageB>();
        // After the destruction == answers true while "is null" answers false: the reference is
        // still held, but the comparison treats a destroyed view as null. Checks for a missing
        // view need ==.
        Assert.That((OnScreen(), BasePage.BaseLoadingPage == null, BasePage.BaseLoadingPage is null, BasePage.IsOpened<ILoadingPage>()), Is.EqualTo(("PageB", true, false, false)));
        // The tuple is evaluated from left to right, so Back runs first, the stack is read next,
        // and PageC opens last.
        Assert.That((Back(), BasePage.IsStackEmpty, Go<PageC>()), Is.EqualTo(("PageMain", true, "PageC")), "an empty stack stands for the main page");
    }

    [Test]
    public void ThePageThatFollowsTheLoadingPageCanBeLeft()
    {
        BasePage.LoadingPagePath = "Trials/PageLoading";
        Run.Play(BasePage.LoadLoadingPageAsync);
        // PageA is requested from inside the Opened callback of the loading page, so that request
        // must not be refused as a change in progress.
        BasePage.OpenLoadingPage(new() { Opened = () => BasePage.Open<PageA>() });
        Assert.That((OnScreen(), BasePage.TopPage?.Type, Back()), Is.EqualTo(("PageA", typeof(PageA), "PageMain")));
    }

    [Test]
    public void ALoadingPageThatIsLeftMeanwhileDoesNotEmptyTheScreen()
    {
        BasePage.LoadingPagePath = "Trials/PageLoading";
        Run.Play(() => Task.WhenAll(BasePage.LoadLoadingPageAsync(), BaseMessageBox.LoadAsync(typeof(BoxA))));
        BasePage.OpenLoadingPage();
        Stage.IsQuick = false;
        BaseMessageBox.Open<BoxA>();
        // This request has to wait for BoxA, which is still opening and can't close yet. Meanwhile
        // PageA replaces the loading page for good. When BoxA finishes, the waiting request
        // resumes, finds no loading page and is dropped instead of clearing PageA away.
        BasePage.OpenLoadingPage(Param("again"));
        Stage.IsQuick = true;
        Go<PageA>();
        ExpectedErrors.Add("[PageStack] Can't open page LoadingPage: not registered");
        BaseMessageBox.Top!.CompleteAnimationOpen();
        Assert.That((OnScreen(), Told.EndsWith("again.Dropped")), Is.EqualTo(("PageA", true)));
    }

    [Test]
    public void TheBackKeyGoesToTheTopmostViewThatAFingerReaches()
    {
        Run.Play(() => Task.WhenAll(BasePopup.LoadAsync(typeof(PopupA)), BaseMessageBox.LoadAsync(typeof(BoxA))));
        Go<PageA>();
        BasePopup.Open<PopupA>();
        BaseMessageBox.Open<BoxA>();
        using (new BlockerScope(LayerManager.MessageBox, true))
            Assert.That(PressBack(), Is.EqualTo("PopupA, PageA"));
        BasePopup.Open<PopupA>(null, true);
        using (new BlockerScope(LayerManager.MessageBox, true))
            Assert.That(PressBack(), Is.EqualTo("PopupA, PageA"), "a blocker lies above the popup");
        BackManager.ActiveInput = false;
        Assert.That(PressBack(), Is.EqualTo("PopupA, PageA"));
        BackManager.ActiveInput = true;
        Assert.That(PressBack(), Is.EqualTo(", PageA"));
        Assert.That(PressBack(), Is.EqualTo(", PageMain"));

        // The answer names the popup and the page but no message box, so a press that closes a box
        // looks the same as one that has no effect.
        string PressBack()
        {
            Trying.Player.Press(Key.Escape);
            Run.Step();
            return $"{BasePopup.Top?.Type.Name}, {OnScreen()}";
        }
    }

    /// <summary>
    /// Joins the names of all opened pages, so comparing with a single name also proves that no
    /// second page is open. Destroyed pages drop out through != null, and Distinct keeps a page
    /// found in both sources from being named twice.
    /// </summary>
    private static string OnScreen() => string.Join(" and ", BasePage.Pages.Values.Append(BasePage.BaseLoadingPage).Where(p => p != null && BasePage.IsOpened(p)).Distinct().Select(p => p!.Type.Name));

    /// <summary>
    /// Runs no frames, so the page shows in the answer only if it is loaded and nothing holds the
    /// change up.
    /// </summary>
    private static string Go<T>() where T : BasePage
    {
        BasePage.Open<T>();
        return OnScreen();
    }

    private static string Back()
    {
        BasePage.CloseLast();
        return OnScreen();
    }
}
