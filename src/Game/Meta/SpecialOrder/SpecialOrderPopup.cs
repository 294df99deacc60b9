/*
 * The button punches between the end of opening and the start of closing, and a click on it closes
 * the popup and runs the episode.
 */
using Lumora.Story;

namespace Lumora.Meta;

/// <summary>Invites the player to the episode about the missing cat.</summary>
public sealed class SpecialOrderPopup : Popup
{
    [Stored] private ShinyButton _goButton = null!;

    public ShinyButton GoButton => _goButton;

    protected override void OnCreate()
    {
        base.OnCreate();
        _goButton.Click += OnGoButtonClicked;
    }

    protected override void OnOpenComplete() => _goButton.StartPunch(3);
    protected override void OnCloseStart() => _goButton.StopPunch();

    private void OnGoButtonClicked()
    {
        Close();
        // The popup is already closing here, so an episode that is not found leaves only a warning
        // in the log.
        if (EpisodeStorage.FindConfig(SpecialOrderDataManager.EpisodeId) is { } episode)
            StoryManager.RunStory(episode, -1);
        else
            Log.Warning("Cant find episode");
    }
}
