namespace Lumora.Tutorials;

/// <summary>A lesson's step that consists of one <see cref="PlayedSceneBox{T}"/>.</summary>
/// <param name="shown">The step that is reported when the box has opened.</param>
/// <param name="closed">The step that is reported when the box has closed.</param>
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
