using Lumora.Events;

namespace Lumora.Tutorials;

/// <summary>The lesson that leads to the picnic, the event with a board of its own.</summary>
public sealed class AdditionalGridEventTutorialRunner() : EventStartTutorialRunner<AdditionalGridEventStartPopup>(
    TutorialId.AdditionalGrid, TutorialName.AdditionalGrid, TutorialStepName.AdditionalGrid_triggered, TutorialStepName.AdditionalGrid_completed)
{
    protected override BaseButton GetButton(AdditionalGridEventStartPopup popup) => popup.PlayButton;
}
