using Lumora.Tutorials;

namespace Lumora.Playthrough;

/// <summary>She follows a lesson as it wants to be followed, whichever it is: she drags as the hand does, and taps what is lit.</summary>
public static class LessonPlay
{
    /// <summary>A lesson holds the screen, and nobody speaks whose words she must answer first.</summary>
    public static bool IsDue => TutorialHighLight.IsTutorialCameraEnabled && BaseMessageBox.Top is not IAskedInLessons && BasePopup.Top is not IAskedInLessons;

    public static async Task Follow(SensiblePlayer she)
    {
        var (lesson, step) = (TutorialController.CurrentTutorialId, TutorialController.CurrentRunner?.Queue.Current);
        var speech = BaseMessageBox.Top;
        if (FindGesture(she.Hand) is not { } gesture)
        {
            // She reads, or watches something play.
            await Wait.RealSeconds(0.3, Game.Running);
            return;
        }
        await she.Do(Deeds.Lesson, $"{lesson}", 0.8, gesture, () => TutorialController.CurrentRunner?.Queue.Current != step || BaseMessageBox.Top != speech
            || speech is { ViewState: not ViewState.Opened } || !TutorialHighLight.IsTutorialCameraEnabled || FindGesture(she.Hand) is null);
    }

    private static Func<Task>? FindGesture(Player hand)
    {
        // The hand in a scene that plays only shows what can be done later.
        if (SensiblePlayer.IsHeldUp)
            return null;
        var shown = Scene.FindAll<TutorialHandView>().FirstOrDefault(static view => view.Way is not null || view.PointTarget != null);
        if (shown?.Way is { } way)
            return () => hand.Drag(0.4, PlaceOf(shown, way.From), PlaceOf(shown, way.To));
        if (shown?.PointTarget is { } target && target != null)
            return () => hand.Tap(PlaceOf(shown, Vector2.Zero));
        return TutorialWatch.FindTouchable() is { } lit ? () => hand.Tap(lit) : null;
    }

    private static Vector2 PlaceOf(TutorialHandView hand, Vector2 place) =>
        CameraManager.GetScreenPosition(LayerHelper.MessageBox, hand.Transform.ToWorld(new(place, 0))).AsVector2();
}
