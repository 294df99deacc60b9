using Lumora.Data;
using Lumora.Events;

namespace Lumora.Tutorials;

/// <summary>The lesson about the Harbour Cup: it leads to the first season's table, and asks for a name if the player has none.</summary>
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

        // If the cup cannot be reached, another popup may open, and a quick tap may have closed the first one while it opened.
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

    // The button is hidden for players who have come too late for this season.
    private void OnPopupOpenComplete(BasePopup popup)
    {
        if (popup is not ChampionsCupEventSeasonStartPopup { BeginButton.Object.ActiveSelf: true } || TutorialController.IsRunning)
            return;
        Unsubscribe();
        Start();
    }
}
