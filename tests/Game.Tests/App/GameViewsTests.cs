/*
 * Checks the rules that pages, popups and message boxes share: where their templates are, how they
 * open and close, which layer the top bar takes, and when a flow that awaits a view goes on. Views
 * are opened by type through static stacks, with paths from TypePath, and tests replace such a
 * path to make loading fail. Opening and closing take time, so a test lets frames pass before it
 * looks, unless the moment in between is what it checks.
 */
using System.Runtime.CompilerServices;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public class GameViewsTests : ShellTest
{
    /// <summary>
    /// Plays the same given animation on opening and closing. It is static because the game creates
    /// the popup itself and a test has no instance to set it on beforehand.
    /// </summary>
    private sealed class BrokenPopup : Popup
    {
        public static Func<Task> Animation = null!;
        protected override Task DoShow() => Animation();
        protected override Task DoHide() => Animation();
    }

    [Test]
    public void EveryViewIsListed()
    {
        // ToDictionary also throws if a view is listed twice.
        var paths = ViewConfigTable.PathsOf<BasePage>().Concat(ViewConfigTable.PathsOf<BasePopup>()).Concat(ViewConfigTable.PathsOf<BaseMessageBox>()).ToDictionary();
        // Looks through the game's own assembly, so a new view without a line in the tables fails
        // here and not when a player opens it.
        var views = typeof(Startup).Assembly.GetTypes().Where(static type => !type.IsAbstract
            && (type.IsSubclassOf(typeof(BasePage)) || type.IsSubclassOf(typeof(BasePopup)) || type.IsSubclassOf(typeof(BaseMessageBox))));
        Assert.That(views.Except(paths.Keys).Select(static view => view.Name), Is.Empty, "They have no line in the tables of UI/Configs");
        Assert.That(paths.Values.Select(static path => $"{path}.template.json").Except(Resources.List()), Is.Empty, "These templates are missing");
        Page.Initialization();
        Assert.That((BasePage.LoadingPagePath, BasePage.MainPagePath), Is.EqualTo(("UI/Page/LoadingPage", "UI/Page/MainPage")));
        // The template has another name than the class, so paths can't be derived from type names.
        Assert.That(paths[typeof(ExtraRewardMessageBox)], Is.EqualTo("UI/MessageBox/EndlessRewardMessageBox"));
    }

    [Test]
    public void TheTopBarFollowsWhatIsOpen()
    {
        Assert.That(TopBar, Is.EqualTo(9));
        Open<GiftPopup>();
        Assert.That(TopBar, Is.EqualTo(11));
        Open<QuestionBox>();
        Assert.That(TopBar, Is.EqualTo(13));
        Close<QuestionBox>();
        Assert.That(TopBar, Is.EqualTo(11));
        Close<GiftPopup>();
        Assert.That(TopBar, Is.EqualTo(9));

        var param = new ViewParam();
        // The bar is left on the popup layer by this close, although the popup is gone.
        param.DenyChangeTopBarOnClose();
        Open<GiftPopup>(param);
        Close<GiftPopup>();
        Assert.That(TopBar, Is.EqualTo(11));

        // Without a bar the same steps must still run through to an empty stack.
        MainTopBar.Instance!.Object.Destroy();
        Open<GiftPopup>();
        Open<QuestionBox>();
        Close<QuestionBox>();
        Close<GiftPopup>();
        Assert.That(BasePopup.Top, Is.Null, "there is no bar while the game loads");
    }

    [Test]
    public void APopupInPlaceOfAnotherKeepsTheTopBarUp()
    {
        Open<GiftPopup>();
        var layers = new HashSet<int>();
        BasePopup.Open<NotePopup>(new NoteParam());
        for (var i = 0; i < 60; i++)
        {
            Run.Step();
            // Collects the layer of each frame. A set with 11 alone proves that the bar didn't
            // drop to 9 even for one frame between the two popups.
            layers.Add(TopBar);
        }
        Assert.That(layers, Is.EqualTo([11]));
    }

    [Test]
    public void AViewStandsInTheMiddleOrFarAway()
    {
        Open<GiftPopup>();
        var popup = BasePopup.Get<GiftPopup>()!;
        Assert.That((popup.Name, popup.Position2D, popup.GetBelow<FadeGroup>()!.Transform.Opacity), Is.EqualTo(("GiftPopup", default(System.Numerics.Vector2), 1f)));
        Close<GiftPopup>();
        // A closed popup isn't destroyed but moved to (1000, 1000), out of sight, so it can still
        // be read here.
        Assert.That(popup.Position2D, Is.EqualTo(new System.Numerics.Vector2(1000)));
    }

    /// <summary>
    /// Plain settings of the base type are replaced by the popup's own defaults without complaint;
    /// null gives the same text and one logged error.
    /// </summary>
    [TestCase("plain", "Nothing new today.", 0)]
    [TestCase("none", "Nothing new today.", 1)]
    [TestCase("typed", "Hello", 0)]
    public void ATypedPopupAlwaysHasItsSettings(string given, string shown, int errors)
    {
        ExpectedErrors.Add("viewParam for NotePopup");
        Open<NotePopup>(given switch { "typed" => new NoteParam { Text = "Hello" }, "plain" => new ViewParam(), _ => null });
        Assert.That(Player.Find(shown), Is.Not.Null);
        Assert.That(Run.Errors.Count(), Is.EqualTo(errors));
    }

    [TestCase("cross", false)]
    [TestCase("beside", false)]
    [TestCase("key", false)]
    [TestCase("own button", true)]
    public void BeforeAPopupHasQuiteOpenedOnlyItsOwnButtonsCloseIt(string way, bool isClosed)
    {
        BasePopup.Open<GiftPopup>();
        // After 8 frames the popup is still opening, which is the state the four ways are tried
        // in.
        Run.Step(8);
        var popup = BasePopup.Get<GiftPopup>()!;
        Assert.That(popup.ViewState, Is.EqualTo(ViewState.Opening));
        Action press = way switch
        {
            "cross" => popup.BackButton!.OnClick,
            "beside" => popup.BackCollider!.OnClick,
            "key" => static () => Trying.Player.Press(Key.Escape),
            _ => popup.Close,
        };
        press();
        // Pressed twice, as an impatient player would. The ways out from the background stay
        // without effect, while the popup's own button still closes it.
        press();
        Rest(2);
        Assert.That(BasePopup.IsStackEmpty, Is.EqualTo(isClosed));
    }

    [Test]
    public void OnlyAPopupWithACloseButtonCanBeLeft() => Run.Play(async () =>
    {
        var beside = new System.Numerics.Vector2(Screen.Width / 2, 30);
        Open<GiftPopup>();
        // Without the button, neither a tap beside the popup nor Escape may close it, as the
        // player has to use what it offers.
        BasePopup.Get<GiftPopup>()!.BackButton!.Object.Destroy();
        await Player.Tap(beside);
        Trying.Player.Press(Key.Escape);
        await Wait.Seconds(0.5, Game.Running);
        Assert.That(BasePopup.Top, Is.Not.Null);

        Open<QuestionBox>();
        BaseMessageBox.Get<QuestionBox>()!.BackButton!.Object.Destroy();
        await Player.Tap(beside);
        await Wait.Seconds(0.5, Game.Running);
        // A message box differs: the tap closes it even without its button, and the same tap must
        // not reach the popup below.
        Assert.That((BaseMessageBox.Top == null, BasePopup.Top == null), Is.EqualTo((true, false)), "the box closes by a tap beside it");
    });

    [TestCase("fails at once")]
    [TestCase("fails")]
    [TestCase("is cancelled")]
    public void AnAnimationThatFailsStopsNoView(string how)
    {
        ExpectedErrors.Add("a fault");
        // The three ways go through different code: an exception before there is a task, a failed
        // task and a cancelled one.
        BrokenPopup.Animation = how switch
        {
            "fails at once" => static () => throw new InvalidDataException("a fault"),
            "fails" => static () => Task.FromException(new InvalidDataException("a fault")),
            _ => static () => Task.FromCanceled(new(true)),
        };
        // The test's own popup is in no table, so its path, settings and template are registered
        // by hand before it can be opened.
        BasePopup.TypePath[typeof(BrokenPopup)] = "Trials/Shell/GiftPopup";
        ViewConfig.ConfigsMap[typeof(BrokenPopup)] = new();
        var template = new SceneObject("BrokenPopup");
        BasePopup.Registration(template.Add<BrokenPopup>());
        Open<BrokenPopup>();
        Assert.That(BasePopup.Top?.ViewState, Is.EqualTo(ViewState.Opened));
        // Closing runs the same failing animation, and the popup must still leave the stack.
        Close<BrokenPopup>();
        Assert.That(BasePopup.Top, Is.Null);
    }

    [Test]
    public void AClosedPageHoldsNothingOfWhatItWasOpenedWith()
    {
        BasePage.TypePath[typeof(ChoiceSkinPage)] = ViewConfigTable.PathsOf<BasePage>()[typeof(ChoiceSkinPage)];
        var param = OpenOutfits(Run);
        Run.Play(static () => Page.OpenAsync<GardenTrialPage>());
        Rest();
        // Collects what nothing refers to any more. The page itself is kept for the next time, so
        // a reference left in it would keep the settings alive.
        GC.Collect();
        Assert.That((BasePage.GetPage<ChoiceSkinPage>() != null, param.IsAlive), Is.EqualTo((true, false)));

        // Must not be inlined, or the caller's frame could keep the settings alive through the
        // collection and fail the test.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference OpenOutfits(TestGame run)
        {
            var param = new ChoiceSkinPage.ChoicesSkinPageParam();
            run.Play(() => Page.OpenAsync<ChoiceSkinPage>(param));
            return new(param);
        }
    }

    [Test]
    public void FlowsWaitForAPage()
    {
        ExpectedErrors.AddRange(["Nowhere", "Can't load page"]);
        Run.Play(() => BasePage.LoadAsync(typeof(GardenTrialPage)));
        // Both are asked for at once. The task of the second ends after the first page has opened,
        // with the board on top.
        Run.Play(() => Task.WhenAll(Page.OpenAsync<GardenTrialPage>(), Page.OpenAsync<BoardPage>()));
        Assert.That(BasePage.TopPage, Is.TypeOf<BoardPage>(), "the second waited for the first");
        Assert.That(Page.OpenAsync<BoardPage>().IsCompletedSuccessfully, "it is open");

        // Removes the loaded page, so that opening it has to use the broken path.
        BasePage.GetPage<GardenTrialPage>()!.Object.Destroy();
        BasePage.TypePath[typeof(GardenTrialPage)] = "Trials/Nowhere";
        var flow = Page.OpenAsync<GardenTrialPage>();
        Rest();
        // A page that can't load cancels the flow, so the code after the await doesn't run as if
        // the page were there.
        Assert.That((flow.IsCanceled, Run.Log[^1].Text), Is.EqualTo((true, "[Page] GardenTrialPage did not open, and what waited for it is cancelled")));
    }

    [Test]
    public void FlowsWaitUntilAPopupOrBoxIsGone()
    {
        ExpectedErrors.AddRange(["Nowhere", "Can't load"]);
        var told = new List<string>();
        var first = PopupAsyncManager.OpenAndWaitClose<NotePopup>(new NoteParam { Closed = () => told.Add("own callback") });
        // Runs within the completion itself, so the list shows the true order: the popup's own
        // callback first, then whoever awaited it.
        first.ContinueWith(_ => told.Add("flow"), TaskContinuationOptions.ExecuteSynchronously);
        Rest();
        Assert.That(first.IsCompleted, Is.False);
        var second = PopupAsyncManager.OpenAndWaitClose<GiftPopup>();
        Rest();
        Assert.That((first.IsCompleted, second.IsCompleted, string.Join(", ", told)), Is.EqualTo((true, false, "own callback, flow")), "replaced counts as closed");

        // The second box has to wait behind the first. Closing all must also complete the task of
        // a box that hasn't been shown.
        var (box, dropped) = (MessageBoxAsyncManager.OpenAndWaitClose<QuestionBox>(), MessageBoxAsyncManager.OpenAndWaitClose<QuestionBox>());
        Rest();
        BaseMessageBox.CloseAll(null);
        Rest();
        Assert.That((box.IsCompleted, dropped.IsCompleted), Is.EqualTo((true, true)));

        Run.Play(Popup.CloseAllAsync);
        Assert.That((second.IsCompleted, BasePopup.Top), Is.EqualTo((true, (BasePopup?)null)));
        BasePopup.GetPopup(typeof(GiftPopup))!.Object.Destroy();
        BasePopup.TypePath[typeof(GiftPopup)] = "Trials/Nowhere";
        // A popup that can't load counts as closed: the wait ends, where it would otherwise hold
        // up its flow for ever.
        Run.Play(() => PopupAsyncManager.OpenAndWaitClose<GiftPopup>());
    }
}
