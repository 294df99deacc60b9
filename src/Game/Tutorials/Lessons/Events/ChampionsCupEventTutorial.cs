using Lumora.Data;
using Lumora.Events;

namespace Lumora.Tutorials;

/// <summary>Her first season of the Harbour Cup: the way to its table, and a name for it if she has none.</summary>
public sealed class ChampionsCupEventTutorial : TutorialRunner
{
    private sealed class ShowStartPopup(TutorialId lesson) : TutorialStep(lesson)
    {
        public override void Prepare()
        {
            OnStarted();
            var begin = BasePopup.Get<ChampionsCupEventSeasonStartPopup>()!.BeginButton;
            TutorialMask.ShowInvitation(begin).Forget();
            TutorialHighLight.SetTutorialButtonClick(begin, static () => TutorialMask.Hide().Forget());
            AwaitTable().Forget();
        }

        // The button opens it. While the cup cannot be reached, something else comes in its place; and a quick finger has closed the popup as it opened.
        private async Task AwaitTable()
        {
            await Wait.Until(static () => BasePopup.IsStackEmpty || BasePopup.Top is { ViewState: ViewState.Opened } and not ChampionsCupEventSeasonStartPopup, WhileRunning);
            TutorialHighLight.Unhighlight();
            TutorialMask.Hide().Forget();
            OnCompleted();
        }
    }

    private sealed class ShowChangeNameMessageBox(TutorialId lesson) : NameStep(lesson)
    {
        protected override bool IsDue => string.IsNullOrEmpty(PlayerDataManager.Name) && BasePopup.Top is ChampionsCupEventLeaderboardPopup;
        protected override void OnNamed() => Analytics.Step(TutorialStepName.Champions_cup_event_leaderboard_change_name_ok_button_clicked);
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.ChampionsCupEvent);

    public override TutorialId Id => TutorialId.ChampionsCupEvent;
    public override TutorialQueue Queue { get; } = [];

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new ShowStartPopup(Id), new ShowChangeNameMessageBox(Id));
        Subscribe();
    }

    public override void Subscribe() => BasePopup.OpenComplete += OnPopupOpenComplete;
    public override void Unsubscribe() => BasePopup.OpenComplete -= OnPopupOpenComplete;

    public override void OnStarted()
    {
        base.OnStarted();
        Analytics.Step(TutorialStepName.Champions_cup_event_triggered);
    }

    public override void OnCompleted()
    {
        base.OnCompleted();
        Analytics.Step(TutorialStepName.Champions_cup_event_completed);
    }

    // Who has come too late for this season has nothing to begin.
    private void OnPopupOpenComplete(BasePopup popup)
    {
        if (popup is not ChampionsCupEventSeasonStartPopup { BeginButton.Object.ActiveSelf: true } || TutorialController.IsRunning)
            return;
        Unsubscribe();
        Start();
    }
}
