using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Online;

/// <summary>
/// Reports the steps of the first episode that players open by themselves. The lesson about opening episodes numbers them together with its own, and
/// reports the end.
/// </summary>
public sealed class FTUE_freeplay_1_Analytics(EpisodeConfig episode)
    : EpisodeIntroTutorialAnalytics(episode, TutorialName.FTUE_park_1, incrementSteps: false, transitions: 1, choices: 3)
{
    protected override void Subscribe()
    {
        base.Subscribe();
        PhoneChatRunner.StaticStart += OnDialogueStart;
        PhoneChatRunner.StaticComplete += OnDialogueComplete;
    }

    protected override void Unsubscribe()
    {
        PhoneChatRunner.StaticStart -= OnDialogueStart;
        PhoneChatRunner.StaticComplete -= OnDialogueComplete;
        base.Unsubscribe();
    }

    protected override void OnCompleted() { }

    private void OnDialogueStart() => Step("dialogue_started");
    private void OnDialogueComplete() => Step("dialogue_completed");
}
