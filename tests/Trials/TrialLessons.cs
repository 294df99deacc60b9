using Lumora.Tutorials;

namespace Lumora.Trials;

/// <summary>Sets which lessons the player knows. In most scenes and tests these are all of them.</summary>
public static class TrialLessons
{
    /// <summary>A lesson that goes on until the test ends it.</summary>
    public sealed class Endless(TutorialId id) : TutorialRunner
    {
        private sealed class Patience(TutorialId id) : TutorialStep(id)
        {
            public override void Prepare() { }
        }

        public override TutorialId Id => id;
        public override TutorialQueue Queue { get; } = new(new Patience(id));
        public override void Prepare() { }
        public override void Subscribe() { }
        public override void Unsubscribe() { }
        public void End() => Queue.Current!.OnCompleted();
    }

    /// <summary>Makes all lessons known in a new game. It must run before the game asks for them. A save that has lessons keeps its own.</summary>
    public static void KnowAll()
    {
        if (!DataFolder.Exists(TutorialDataManager.Instance.RelativeFilePath))
            TutorialDataManager.Instance.Data = new() { CompletedTutorialSteps = [.. Enum.GetValues<TutorialId>()] };
    }

    /// <summary>Makes all lessons known, whatever the save has. It must run before the game asks for them.</summary>
    public static void LearnTheRest() => TutorialDataManager.Instance.Data.CompletedTutorialSteps.UnionWith(Enum.GetValues<TutorialId>());

    public static void ForgetAll() => TutorialDataManager.Instance.Data = new();

    /// <summary>Makes all lessons known except these.</summary>
    public static void Unlearn(params TutorialId[] lessons)
    {
        var known = (HashSet<TutorialId>)[.. Enum.GetValues<TutorialId>().Except(lessons)];
        TutorialDataManager.Instance.Data = new() { CompletedTutorialSteps = known };
        TutorialDataManager.Completed += Forget;

        // At the start, a known later lesson would mark an earlier one as known too. Only other facts in the save may do that.
        void Forget(TutorialId id)
        {
            if (TutorialController.Runners.Count == 0 && lessons.Contains(id) && !LessonsBehind.Proofs.Exists(proof => proof.Lessons.Contains(id) && proof.IsBehind()))
                known.Remove(id);
        }
    }

    public static Endless Begin(TutorialId id)
    {
        if (TutorialController.Runners.Count == 0)
            TutorialController.Init();
        var lesson = new Endless(id);
        lesson.Start();
        return lesson;
    }

    /// <summary>What the lesson asks for now: the drag or the tap that its hand shows, or a tap on what is lit. Null while it speaks or
    /// plays.</summary>
    public static Func<Task>? FindGesture(Player player)
    {
        var shown = Scene.FindAll<TutorialHandView>().FirstOrDefault(static view => view.Way is not null || view.PointTarget != null);
        if (shown?.Way is { } way)
            return () => player.Drag(0.4, PlaceOf(shown, way.From), PlaceOf(shown, way.To));
        if (shown?.PointTarget is { } target && target != null)
            return () => player.Tap(PlaceOf(shown, Vector2.Zero));
        return TutorialWatch.FindTouchable() is { } lit ? () => player.Tap(lit) : null;
    }

    private static Vector2 PlaceOf(TutorialHandView hand, Vector2 place) =>
        CameraManager.GetScreenPosition(LayerHelper.MessageBox, hand.Transform.ToWorld(new(place, 0))).AsVector2();
}
