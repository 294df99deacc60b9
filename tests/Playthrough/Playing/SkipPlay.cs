using Lumora.Story;

namespace Lumora.Playthrough;

/// <summary>Who is in a hurry skips whatever offers it: films clip by clip, whole chats, and what she watches in an episode.</summary>
public static class SkipPlay
{
    /// <summary>None, while there is nothing to skip or she takes her time.</summary>
    public static Task? Consider(SensiblePlayer she)
    {
        if (!she.IsHurried || SensiblePlayer.Facing is not BasePage || Scene.FindFirst<SkipPanel>() is not { Object.Active: true } panel || ChoicesScreen.IsAsking)
            return null;
        var button = panel.AllBelow<BaseButton>().First();
        // It comes with the first tap anywhere.
        return button.BoxCollider!.Enabled
            ? she.Do(Deeds.Skip, $"{StoryManager.CurrentStory?.Id}", 1, () => IsOffered() ? she.Tap(button) : Task.CompletedTask, static () => true)
            : she.Do(Deeds.Button, "look for a way to skip", 1, () => she.Hand.Tap(new Vector2(Screen.Width / 2f, 10)), () => !IsOffered() || button.BoxCollider.Enabled);

        bool IsOffered() => button != null && button.Object.Active;
    }
}
