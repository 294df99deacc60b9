/*
 * Teaches sorting on the merge board in three steps: a speech, a press on the sort button, and a
 * closing speech. Prepare queues them unless the lesson is completed, and the base class decides
 * when to begin by asking IsDue and CanBegin, which both depend on the unlocked feature. The
 * middle step holds the difficult part: it gives the price of one sort at most once, and it copes
 * with a board that cannot be sorted at the moment of the press.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The lesson about sorting the board: the sort button appears, and the first sort is paid for.</summary>
public sealed class FieldSortingTutorialRunner : BoardTutorialRunner
{
    private static readonly Vector3 SpeechPlace = new(0, -2.5f, 0);

    private sealed class ShowFirstSpeech(FieldSortingTutorialRunner lesson) : BoardStep(lesson)
    {
        protected override async Task Teach()
        {
            await Tell(Texts.MessageBox.Tutorials.FieldSorting.ItsTimeToSort, SpeechPlace);
            Analytics.Step(TutorialStepName.Field_sorting_first_speech_clicked);
        }
    }

    private sealed class ShowSecondSpeechAndHighlightButton(FieldSortingTutorialRunner lesson) : BoardStep(lesson)
    {
        /// <summary>How long the step waits for a new token to land on the board, in seconds.</summary>
        private const float Flight = 0.8f;
        private const int Particles = 7;

        /// <summary>
        /// Pay is called at up to three moments, and this flag limits them to a single gift.
        /// </summary>
        private bool _isPaid;

        protected override async Task Teach()
        {
            await Speak(Texts.MessageBox.Tutorials.FieldSorting.JustPressButton, SpeechPlace);
            // The first attempt to pay comes before the button is shown. If the board is in order
            // at this moment, nothing is given and the later calls try again.
            Pay(withFlight: true);
            var (button, isPressed, isSorted) = (Board.SortButton, false, false);
            button.Show();
            TutorialMask.Show(button).Forget();
            TutorialHand.DoPointTo(button, new(-0.7f, 0), 20).Forget();
            // Pays if that has not happened yet, then notes whether the board could be sorted at
            // the press. That note decides whether the step is finished or has to press once more.
            TutorialHighLight.SetTutorialButtonClick(button, () =>
            {
                Analytics.Step(TutorialStepName.Field_sorting_sort_button_clicked);
                Pay(withFlight: false);
                (isPressed, isSorted) = (true, Board.Grid.CanSort);
                StopPointing();
                TutorialMask.Hide().Forget();
            });
            await Wait.Until(() => isPressed, WhileRunning);
            if (isSorted)
                return;
            // A generator may just have thrown a token, and nothing can be sorted until it has landed.
            await Wait.Seconds(Flight, WhileRunning);
            // After 0.8 seconds a landed token may have made the board sortable, so the price is
            // offered again before the button is pressed by code on the player's behalf.
            Pay(withFlight: false);
            button.OnClick();
        }

        // A board that is already in order costs nothing to sort, so nothing is given.
        private void Pay(bool withFlight)
        {
            // The currency depends on the container of the current board. An unknown currency or a
            // price below 1 means that there is nothing to give, and _isPaid then stays false.
            var (sorting, currency) = (ConstantsConfig.SortingConfig, ConstantsConfig.SortingConfig.CurrencyOn(Board.GameContainer));
            if (_isPaid || currency == Currency.Unknown || sorting.Price < 1 || !Board.Grid.CanSort)
                return;
            _isPaid = true;
            // With flight, the money is received at once but the bar is left alone, and the effect
            // below brings it up to date. Without flight, the bar changes immediately. If no bar
            // exists for the currency, only the effect is missing.
            PlayerDataManager.Receive(sorting.Price, currency, GamePlacement.MergeSortingTutorial, withFlight ? CurrencyBarUpdateType.None : CurrencyBarUpdateType.ApplyInstantly);
            if (withFlight)
                MainTopBar.Get(currency)?.ApplyWithEffects(Vector3.Zero, LayerHelper.MessageBox, Particles, 0.8f, 0.5f).Forget();
        }
    }

    private sealed class ShowThirdSpeech(FieldSortingTutorialRunner lesson) : BoardStep(lesson)
    {
        protected override async Task Teach()
        {
            await Tell(Texts.MessageBox.Tutorials.FieldSorting.AllOurStuffIsSorted, SpeechPlace);
            Analytics.Step(TutorialStepName.Field_sorting_third_speech_clicked);
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.FieldSorting);

    public override TutorialId Id => TutorialId.FieldSorting;
    public override TutorialQueue Queue { get; } = [];

    protected override bool IsDue => FeaturesUnlockDataManager.IsFeatureUnlocked(FeatureNames.FieldSorting);
    protected override bool CanBegin => IsDue;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new ShowFirstSpeech(this), new ShowSecondSpeechAndHighlightButton(this), new ShowThirdSpeech(this));
        Subscribe();
    }

    public override void OnStarted()
    {
        base.OnStarted();
        Analytics.Step(TutorialStepName.Field_sorting_triggered);
    }

    public override void OnCompleted()
    {
        Analytics.Step(TutorialStepName.Field_sorting_completed);
        // Shown here as well, so that the button is visible after completion whatever the second
        // step has done.
        Board.SortButton.Show();
        base.OnCompleted();
    }

    // The lesson is about the whole board, and no single token starts it.
    protected override bool Concerns(TokenWrapper holder) => false;
}
