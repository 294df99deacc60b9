/*
 * Unlocks the salon's button on the main page while Zudo speaks, in a single step of two speeches.
 * Prepare attaches a page rule and a handler for unlocked rooms, and either can start the lesson.
 * The rule opens the main page without offers and starts once the page is open, unless a room is
 * about to be unlocked; then OnRoomUnlocked does it. Both ways check CanStart, and remove rule and
 * handler before the start.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Localization;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson about the salon: its button appears on the main page while Zudo talks about it.</summary>
public sealed class SkinsTutorialRunner : TutorialRunner
{
    private sealed class PressButtonStep(TutorialId lesson) : HomeStep(lesson, Analytics, Person.Zudo)
    {
        private const float GrowthTime = 0.35f;
        private static readonly Vector3 Place = new(0, -2, 0);

        public override void Prepare()
        {
            OnStarted();
            Teach().Forget();
        }

        private async Task Teach()
        {
            await UntilCalm();
            // The button is shown from the callback for the opened speech and runs beside it, so
            // the player can read on while the button grows.
            await TellAndWait(Texts.MessageBox.Tutorials.BTWNowThat, ChatEmotion.Normal, Place, TutorialStepName.Menu_wardrobe_zudo_msg_1_clicked, () => ShowButton().Forget());
            await TellAndWait(Texts.MessageBox.Tutorials.WhyWontYou, ChatEmotion.Normal, Place, TutorialStepName.Menu_wardrobe_zudo_msg_2_clicked);
            TutorialMask.Hide().Forget();
            OnCompleted();
        }

        private async Task ShowButton()
        {
            Home.LookButton.SetLocked(false, withAnimation: true);
            Home.RecalculateButtonsPositions(withAnimation: true);
            // The light is placed by the button's bounds, so it waits until the button has had
            // time to grow and the row to make room.
            await Wait.Seconds(GrowthTime, WhileRunning);
            TutorialMask.ShowAround(Home.LookButton.Collider!.Bounds).Forget();
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.Menu_wardrobe);

    private BaseTutorialPageRule? _pageRule;

    public override TutorialId Id => TutorialId.Skins;
    public override TutorialQueue Queue { get; } = [];

    private static bool IsAvailable => !TutorialController.IsRunning && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.Look);
    /// <summary>
    /// IsAvailable alone decides whether the rule applies, when the main page is not open yet. The
    /// start itself also needs that page open, with no popup or message on it.
    /// </summary>
    private static bool CanStart => IsAvailable && BasePage.IsOpened<MainPage>() && BasePopup.Top == null && BaseMessageBox.Top == null;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new PressButtonStep(Id));
        _pageRule = new(static () => IsAvailable);
        _pageRule.Started += OnPageRuleStart;
        TransitionManager.AddRule<MainPage>(_pageRule);
        RoomManager.RoomUnlocked += OnRoomUnlocked;
    }

    /// <summary>
    /// Empty because Prepare attaches the rule and the handler itself; Unsubscribe takes back both.
    /// </summary>
    public override void Subscribe() { }

    public override void Unsubscribe()
    {
        // The rule is missing if Prepare found the lesson completed, and then no handler was
        // attached either.
        if (_pageRule is null)
            return;
        _pageRule.Started -= OnPageRuleStart;
        TransitionManager.RemoveRule<MainPage>(_pageRule);
        RoomManager.RoomUnlocked -= OnRoomUnlocked;
    }

    public override void OnCompleted()
    {
        base.OnCompleted();
        // Lifts the hold that OnPageRuleStart has put on offers.
        OfferManager.DisabledPopupOffersOnMainPage = false;
        Analytics.Step(TutorialStepName.Menu_wardrobe_completed);
    }

    // While the lesson waits for its moment, the main page opens through this rule and without offers.
    private void OnPageRuleStart()
    {
        OfferManager.DisabledPopupOffersOnMainPage = true;
        // Only Opened is handled: a page that does not open starts nothing, and rule and handler
        // stay in place.
        BasePage.Open<MainPage>(new MainPage.MainPageParams { Opened = OnMainPageOpened }.InPlaceOf(_pageRule!.Param));
    }

    // If the next room is about to open, the lesson begins after that.
    private void OnMainPageOpened()
    {
        // Returning here keeps the subscriptions, so a later opening of the page or the unlocked
        // room gets another chance.
        if (!CanStart || RoomManager.IsRoomShouldBeUnlocked())
            return;
        Unsubscribe();
        Start();
        Analytics.Step(TutorialStepName.Menu_wardrobe_triggered);
    }

    private void OnRoomUnlocked(Room room)
    {
        // The handler stays attached if the moment is wrong, for instance with a popup still open.
        if (!CanStart)
            return;
        Unsubscribe();
        Start();
    }
}
