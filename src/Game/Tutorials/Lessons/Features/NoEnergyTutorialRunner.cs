using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Tutorials;

/// <summary>The lesson about energy: when the player runs out of it for the first time, the refill costs nothing.</summary>
public sealed class NoEnergyTutorialRunner : TutorialRunner
{
    private sealed class EnergyStep(TutorialId lesson) : TutorialStep(lesson)
    {
        /// <summary>
        /// How much nearer than the button the hand stands when the popup has been brought in front of another lesson, where little depth is left.
        /// </summary>
        private const float BeforeQuestions = 5;

        public override void Prepare()
        {
            OnStarted();
            PointAtRefill().Forget();
        }

        private async Task PointAtRefill()
        {
            await Wait.NextFrame(WhileRunning);
            await Wait.Until(static () => !BasePopup.OpenInProgress, WhileRunning);
            if (BasePopup.Top is not MoreEnergyPopup popup)
            {
                OnCompleted();
                return;
            }
            Analytics.Step(TutorialStepName.Merge_noenergy_energy_popup_showed);
            BasePopup.CloseStart += OnPopupClosing;
            WhileRunning.Register(() => BasePopup.CloseStart -= OnPopupClosing);
            // Within another lesson the popup stays before everything that that lesson has lit, and can be touched as a whole.
            if (!TutorialController.IsOneOfSeveral)
                LessonQuestions.Lower(popup);
            TutorialHighLight.SetTutorialButtonClick(popup.FullButton, static () => TutorialHand.DoHide().Forget());
            TutorialHand.DoPointTo(popup.FullButton, Vector2.Zero, TutorialController.IsOneOfSeveral ? BeforeQuestions : 20).Forget();
        }

        private void OnPopupClosing(BasePopup popup)
        {
            BasePopup.CloseStart -= OnPopupClosing;
            TutorialHand.DoHide().Forget();
            // The button is still lit if the popup was closed by its cross.
            if (popup is MoreEnergyPopup { FullButton: var button } && TutorialHighLight.IsHighlighted(button.Object))
                TutorialHighLight.Unhighlight(button);
            OnCompleted();
            Analytics.Step(TutorialStepName.Merge_noenergy_completed);
        }
    }

    private const string RefillsCountKey = "RefillsCount";

    private static readonly AnalyticsHelper Analytics = new(TutorialName.Merge_noenergy);
    private static TutorialCustomData _customData = null!;

    [Stored] private int _freeEnergyRefillsAmount = 1;

    /// <summary>Whether touches reached everything when the lesson began, also if that was within another lesson.</summary>
    private bool _wasFree;

    public override TutorialId Id => TutorialId.MergeEnergy;
    public override TutorialQueue Queue { get; } = [];

    /// <summary>How many free refills the player has had. A lesson that was recorded without being played counts as one.</summary>
    private int RefillsCount
    {
        get => Math.Max(_customData.GetInt(RefillsCountKey), IsCompleted ? 1 : 0);
        set => _customData.SetInt(RefillsCountKey, value);
    }

    public override void Prepare()
    {
        _customData = TutorialDataManager.GetCustomData("NoEnergy");
        if (IsCompleted && RefillsCount >= _freeEnergyRefillsAmount)
        {
            TutorialController.IsEnergyPopupAvailable = false;
            return;
        }
        Queue.Add(new EnergyStep(Id));
        Subscribe();
    }

    public override void Subscribe() => BasePopup.OpenStart += OnPopupOpenStart;
    public override void Unsubscribe() => BasePopup.OpenStart -= OnPopupOpenStart;

    public override void OnCompleted()
    {
        RefillsCount++;
        if (_wasFree)
            TutorialHighLight.ResetCameraLayer();
        base.OnCompleted();
    }

    // The price must be set before the popup shows it.
    private void OnPopupOpenStart(BasePopup popup)
    {
        if (popup is not MoreEnergyPopup refill || CurrentGameContainer != GameService.MainGameContainer || MergeDataManager.EnergyController.HasEnergy)
            return;
        refill.SetCustomPrice(0);
        if (RefillsCount >= _freeEnergyRefillsAmount - 1)
            End();
        Analytics.Step(TutorialStepName.Merge_noenergy_triggered);
        _wasFree = !TutorialHighLight.IsTutorialCameraEnabled;
        Start();
    }

    private void End()
    {
        TutorialController.IsEnergyPopupAvailable = false;
        Unsubscribe();
    }
}
