using Lumora.Data;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Playthrough;

/// <summary>Follows any lesson as it wants to be followed: drags as its hand does, and taps what is lit.</summary>
public static class LessonPlay
{
    /// <summary>The view that the game has brought in front of a lesson, or null. It must be answered first, and nothing else can be touched.</summary>
    public static View? Question => TutorialHighLight.IsTutorialCameraEnabled ? Array.Find<View?>([BaseMessageBox.Top, BasePopup.Top], IsBroughtForward) : null;

    /// <summary>Whether a lesson holds the screen.</summary>
    public static bool IsDue => TutorialHighLight.IsTutorialCameraEnabled && Question is null;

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

    // The views of the lesson itself are lit.
    private static bool IsBroughtForward(View? view) => view != null && view.Object.Layer == LayerHelper.Tutorial && !TutorialHighLight.IsHighlighted(view.Object);

    // In a scene that plays, the hand only shows what can be done later.
    private static Func<Task>? FindGesture(Player hand) => SensiblePlayer.IsHeldUp ? null : TrialLessons.FindGesture(hand);
}
