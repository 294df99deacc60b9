using Lumora.Data;
using Lumora.House;
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>
/// Time of her own: on the board a moment before each lesson, and a few merges after one that has ended there; at home
/// until she has bought what she came for.
/// </summary>
internal static class LessonPause
{
    /// <summary>Seconds without a touch.</summary>
    private const double Rest = 2;
    /// <summary>The same while she has something better to do.</summary>
    private const double LongRest = 10;
    private const double LongestWait = 20;
    /// <summary>Seconds from one lesson to the next, and what she does in them at least, unless she has nothing to do.</summary>
    private const double Breather = 30;
    private const int Merges = 3;

    private static double _lastTouch, _lastEnd;
    private static int _merges;
    /// <summary>The visit to a board on which the last lesson has ended.</summary>
    private static CancellationToken _visit = new(canceled: true);

    public static TutorialId LastLesson { get; private set; }

    private static double Untouched => Clock.RealTime - _lastTouch;

    /// <summary>She has touched nothing for a moment.</summary>
    public static bool HasPaused => Untouched >= Rest;

    /// <summary>Her money is enough for some job in the room that she works on.</summary>
    public static bool MayFurnish => TutorialController.IsDecorAvailable && RoomManager.IsAnyJobAffordable();

    /// <summary>Or her stars for an episode.</summary>
    public static bool MaySpend => MayFurnish || ItemNotificationManager.Chat is { Amount: > 0 };

    internal static void Init()
    {
        InputManager.InputDetected += static _ => _lastTouch = Clock.RealTime;
        MergeGrid.StaticMerged += static (_, _) => _merges++;
        TutorialController.RunnerCompleted += OnLessonCompleted;
    }

    /// <param name="leadingLesson">The one that leads to the next, which goes on at once.</param>
    /// <param name="due">Since when the next lesson has waited. Who never pauses would never be taught, and some lead on in the game.</param>
    public static bool IsOver(TutorialId leadingLesson, double due) =>
        (HasRested() || Clock.RealTime - due >= (HasPlans ? 3 * LongestWait : LongestWait))
        && (((_merges >= Merges || Untouched >= LongRest) && Clock.RealTime - _lastEnd >= Breather) || _visit.IsCancellationRequested || LastLesson == leadingLesson);

    private static bool HasRested() => Untouched >= (HasPlans ? LongRest : Rest);

    /// <summary>An order is ready, or the post invites her to furnish or to chat.</summary>
    private static bool HasPlans => (ConstantsConfig.IsDefaultFlow && (ItemNotificationManager.CurrentRoom is { Amount: > 0 } || ItemNotificationManager.Chat is { Amount: > 0 }))
        || (GameService.CurrentGameContainer.GameController is { } board && board != null
            && board.GetMechanics<TasksMechanics>()!.TaskList.TaskListElements.Exists(static card => card.IsCompleted));

    private static void OnLessonCompleted(TutorialRunner lesson)
    {
        (LastLesson, _merges, _lastEnd) = (lesson.Id, 0, Clock.RealTime);
        _visit = GameService.CurrentGameContainer.GameController is { } board && board != null ? board.WhileOpen : new(canceled: true);
    }
}
