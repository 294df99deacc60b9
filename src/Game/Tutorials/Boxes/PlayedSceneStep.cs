namespace Lumora.Tutorials;

/// <summary>A box in which things move is all that the lesson shows.</summary>
/// <param name="shown">Reported when the box is open, and the next one when it has closed.</param>
public abstract class PlayedSceneStep<TBox, TParam>(TutorialId lesson, TutorialRunner.AnalyticsHelper analytics, string shown, string closed) : TutorialStep(lesson)
    where TBox : PlayedSceneBox<TParam>
    where TParam : PlayedSceneParam, new()
{
    protected abstract TParam Scene { get; }

    public sealed override void Prepare()
    {
        var scene = Scene;
        scene.Opened = () =>
        {
            analytics.Step(shown);
            TutorialHighLight.HighlightMessageBox<TBox>();
        };
        scene.Closed = () =>
        {
            analytics.Step(closed);
            End();
        };
        scene.Rejected = scene.Dropped = End;
        MessageBoxManager.Open<TBox>(scene);
    }

    protected virtual void End() => OnCompleted();
}
