namespace Lumora.Tutorials;

/// <summary>A lesson that welcomes the player to the house. It begins when the main page next opens after the lesson that it waits for.</summary>
public abstract class BaseHouseTutorialRunner : TutorialRunnerWithDependency
{
    protected static readonly AnalyticsHelper Analytics = new(TutorialName.FTUE_house);

    public override TutorialId Id => TutorialId.House;
    public override TutorialQueue Queue { get; } = [];

    protected abstract TutorialStep FirstStep { get; }

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(FirstStep);
        TutorialDependency.Add(TutorialIdDependency, StartRunner);
    }

    public override void Subscribe() { }
    public override void Unsubscribe() { }

    protected virtual void BeforeStart() { }

    private void StartRunner() => BasePage.OpenStart += BasePageOnOpenStart;

    private void BasePageOnOpenStart(BasePage page)
    {
        if (page is not MainPage)
            return;
        BasePage.OpenStart -= BasePageOnOpenStart;
        BeforeStart();
        Start();
        Analytics.AutoIncrementStep(TutorialStepName.Menu_house_page_showed);
    }
}
