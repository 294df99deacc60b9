namespace Lumora.Tutorials;

/// <summary>A lesson that waits until the one before it in the list has been completed.</summary>
public abstract class TutorialRunnerWithDependency : TutorialRunner
{
    protected TutorialRunnerWithDependency() { }

    protected TutorialRunnerWithDependency(TutorialId tutorialIdDependency, TutorialId next) => SetDependency(tutorialIdDependency, next);

    /// <summary>The lesson that must be completed first. With <see cref="TutorialId.None"/> there is nothing to wait for.</summary>
    public TutorialId TutorialIdDependency { get; set; }
    public TutorialId NextTutorialId { get; set; }

    public void SetDependency(TutorialId tutorialIdDependency, TutorialId next) => (TutorialIdDependency, NextTutorialId) = (tutorialIdDependency, next);
}
