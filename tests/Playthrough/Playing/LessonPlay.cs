using Lumora.Data;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Playthrough;

/// <summary>Follows any lesson as it wants to be followed: drags as its hand does, and taps what is lit.</summary>
public static class LessonPlay
{
    /// <summary>Whether a lesson holds the screen, and no message must be answered first.</summary>
    public static bool IsDue => TutorialHighLight.IsTutorialCameraEnabled && BaseMessageBox.Top is not IAskedInLessons && BasePopup.Top is not IAskedInLessons;

    public static async Task Follow(SensiblePlayer she)
    {
        if (MissionPlay.IsChoosing)
        {
            await MissionPlay.Choose(she);
            return;
        }
        // Instead of watching a video for an outfit that has been tried on, the player chooses again.
        if (BasePage.TopPage is ChoiceSkinPage { Panel: { IsShowed: true, SelectedItem.Data: { IsAd: true, IsPurchased: false } } } outfits)
        {
            await KnownScreen.Of(outfits.Type)!.Play(she, outfits);
            return;
        }
        var (lesson, step) = (TutorialController.CurrentTutorialId, TutorialController.CurrentRunner?.Queue.Current);
        var (speech, energy) = (BaseMessageBox.Top, PlayerDataManager.GetQuantity(Currency.Energy));
        if (FindGesture(she.Hand) is not { } gesture)
        {
            // The player reads, or watches something play.
            await Wait.RealSeconds(0.3, Game.Running);
            return;
        }
        await she.Do(Deeds.Lesson, $"{lesson}, {step?.GetType().Name}", 0.8, gesture, () => TutorialController.CurrentRunner?.Queue.Current != step || BaseMessageBox.Top != speech
            || PlayerDataManager.GetQuantity(Currency.Energy) != energy || speech is { ViewState: not ViewState.Opened } || !TutorialHighLight.IsTutorialCameraEnabled || FindGesture(she.Hand) is null);
    }

    // In a scene that plays, the hand only shows what can be done later.
    private static Func<Task>? FindGesture(Player hand) => SensiblePlayer.IsHeldUp ? null : TrialLessons.FindGesture(hand);
}
