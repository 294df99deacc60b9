/*
 * Shows the way to the shop and lets the player take the free booster there. The main page's
 * opening action raises Fired, upon which TryStart either starts the queue or skips the lesson if
 * no free reward is left. The first step points at the shop button, sets it to the boosters and
 * completes once the shop is open. The second looks for the free card in that open shop and waits
 * for the purchase.
 */
using Lumora.Localization;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson about the shop's boosters, one of which is free each day: the player takes today's.</summary>
public sealed class ShopTutorialRunner : TutorialRunner
{
    private sealed class OpenMarketStep(TutorialId lesson, Person person) : HomeStep(lesson, Analytics, person)
    {
        private const float FirstLook = 0.4f;
        /// <summary>Where the speech stands: below Nola's face.</summary>
        private static readonly Vector3 Place = new(0, -4, 0);

        public override void Prepare()
        {
            OnStarted();
            HoldOffersBack();
            LeadToShop().Forget();
        }

        private async Task LeadToShop()
        {
            // The button is pointed at only when no popup is left, and after a short pause.
            await Wait.Until(static () => BasePopup.IsStackEmpty, WhileRunning);
            await Wait.Seconds(FirstLook, WhileRunning);
            var button = MainTopBar.ShopButton;
            TutorialMask.ShowAround(button.Button.Collider!.Bounds, margin: 0.1f).Forget();
            TellToTap(button.Button, Texts.ShopTutorialRunner.MarketJustOpened, ChatEmotion.Normal, Place, () =>
            {
                Report(TutorialStepName.Shop_button_clicked);
                TutorialMask.Hide().Forget();
                // The button opens the shop after this callback.
                button.Category = ShopCategoryType.Boosters;
            }, depth: 10);
            // Waits for the opened shop and not just for the tap, because the next step searches
            // the popup on top for its card.
            await Wait.Until(static () => BasePopup.Top is ShopPopup { ViewState: ViewState.Opened }, WhileRunning);
            OnCompleted();
        }
    }

    private sealed class TakeRewardStep(TutorialId lesson, Person person) : HomeStep(lesson, Analytics, person)
    {
        private const float Height = -5;

        /// <summary>
        /// Set by the purchase event. The tap on the card only hides the mask, so the step lasts
        /// until the purchase has gone through.
        /// </summary>
        private bool _isTaken;

        /// <summary>
        /// Null if the shop is not on top, if the boosters are not shown by this kind of view, or
        /// if no free card is left unsold. The step then completes without a word.
        /// </summary>
        private static LimitedTokenShopItem? FreeCard => BasePopup.Top is ShopPopup shop && shop.GetCategory(ShopCategoryType.Boosters) is SpecialTokensShopCategoryView shelf
            ? shelf.Items.FirstOrDefault(static card => card is { Data.IsFree: true, IsSold: false }) : null;

        public override void Prepare()
        {
            OnStarted();
            // Attached before Teach begins, so that no purchase is missed. The event is static and
            // would hold on to the step, hence the removal with WhileRunning.
            LimitedTokenShopItem.Purchased += OnTaken;
            WhileRunning.Register(() => LimitedTokenShopItem.Purchased -= OnTaken);
            Teach().Forget();
        }

        private async Task Teach()
        {
            await UntilCalm();
            if (FreeCard is { } card)
            {
                // Mask and speech are both placed by these bounds, so they are brought up to date
                // first.
                card.RecalculateBounds();
                TutorialMask.ShowAround(card.Bounds).Forget();
                TellToTap(card.Button, Texts.ShopTutorialRunner.FreeChestEveryDay, ChatEmotion.Normal, MentorPlace.Beside(card.Bounds, Height), static () => TutorialMask.Hide().Forget());
                await Wait.Until(() => _isTaken, WhileRunning);
                Report(TutorialStepName.Shop_reward_collected);
            }
            OnCompleted();
        }

        private void OnTaken() => _isTaken = true;
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.Shop);

    /// <summary>
    /// The speaker comes from stored data and is handed to both steps when Prepare builds them.
    /// </summary>
    [Stored] private Person _person;

    public override TutorialId Id => TutorialId.ShopBoosters;
    public override TutorialQueue Queue { get; } = [];

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new OpenMarketStep(Id, _person), new TakeRewardStep(Id, _person));
        Subscribe();
    }

    public override void Subscribe() => ShopTutorialMainPageAction.Fired += TryStart;
    public override void Unsubscribe() => ShopTutorialMainPageAction.Fired -= TryStart;

    public override void OnStarted()
    {
        base.OnStarted();
        Analytics.Step(TutorialStepName.Shop_triggered);
    }

    public override void OnCompleted()
    {
        base.OnCompleted();
        Analytics.Step(TutorialStepName.Shop_completed);
    }

    private void TryStart()
    {
        // Given up in both cases: the lesson is either started or skipped, and further openings of
        // the main page need not ask again.
        Unsubscribe();
        if (ShopDataManager.IsFreeRewardAvailable(ShopCategoryType.Boosters))
            Start();
        else
            OnSkip();
    }
}
