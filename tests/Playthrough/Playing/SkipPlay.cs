using Lumora.Story;

namespace Lumora.Playthrough;

/// <summary>Skips whatever can be skipped, for a player in a hurry: films clip by clip, whole chats, and the scenes of an episode.</summary>
public static class SkipPlay
{
    /// <summary>The move that skips, or null while there is nothing to skip or the player is not in a hurry.</summary>
    public static Task? Consider(SensiblePlayer she)
    {
        if (!she.IsHurried || SensiblePlayer.Facing is not BasePage || Scene.FindFirst<SkipPanel>() is not { Object.Active: true } panel || ChoicesScreen.IsAsking)
            return null;
        var button = panel.AllBelow<BaseButton>().First();
        // The button appears with the first tap anywhere.
        return button.BoxCollider!.Enabled
            ? she.Do(Deeds.Skip, $"{StoryManager.CurrentStory?.Id}", 1, () => IsOffered() ? she.Tap(button) : Task.CompletedTask, static () => true)
            : she.Do(Deeds.Button, "look for a way to skip", 1, () => she.Hand.Tap(new Vector2(Screen.Width / 2f, 10)), () => !IsOffered() || button.BoxCollider.Enabled);

        bool IsOffered() => button != null && button.Object.Active;
    }
}
