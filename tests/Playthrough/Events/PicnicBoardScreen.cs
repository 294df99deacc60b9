using Lumora.Events;
using Lumora.Merge;

namespace Lumora.Playthrough;

/// <summary>The picnic's board. The player plays there until the shells are used up, and goes home.</summary>
public sealed class PicnicBoardScreen : KnownScreen<EventMergePage>
{
    /// <summary>The fewest shells for which the player goes to the picnic's board.</summary>
    private const int EnoughShells = 20;

    public static bool IsWanted => AdditionalGridEventDataManager.IsEventRunning && AdditionalGridEventDataManager.IsStartScreenSeen
        && AdditionalGridEventDataManager.GameContainer!.MergeDataManager.EnergyController.Amount >= EnoughShells;

    private static GameController Board => GameService.CurrentGameContainer.GameController!;
    private static List<TaskListElement> Cards => Board.GetMechanics<TasksMechanics>()!.TaskList.TaskListElements;
    /// <summary>Whether the player can go on at the picnic. The cards come one after the other, so missing ones are awaited.</summary>
    private static bool HasSomethingToDo => Board.MergeDataManager.EnergyController.HasEnergy
        || Cards.Count < Board.TaskGenerationSystem.DataManager.GetTasks().Count || Cards.Exists(static card => card.IsCompleted);

    /// <summary>Opens the picnic's board. The first time, an offer shows itself there, and the player closes it.</summary>
    public static async Task Enter(Tour tour)
    {
        TransitionManager.OpenPageBehindFade<EventMergePage>();
        await SensiblePlayer.Await("The beach does not open", static () => SensiblePlayer.Facing is EventMergePage);
        await Wait.Seconds(2, Game.Running);
        await tour.She.PlayUntil(static () => SensiblePlayer.Facing is EventMergePage);
    }

    public override async Task Show(Tour tour)
    {
        await PicnicStartScreen.Begin();
        await Enter(tour);
        await tour.Picture<EventMergePage>();
        AdditionalGridEventDataManager.Adjust(2);
        await tour.She.PlayUntil(static () => SensiblePlayer.Facing is EventMergePage && Board.MergeDataManager.EnergyController.Amount < 50);
        await tour.Picture<EventMergePage>("played");
    }

    protected override Task Play(SensiblePlayer she, EventMergePage view) =>
        HasSomethingToDo || SensiblePlayer.IsHeldUp ? new BoardPlay(she, Board).Move() : she.Follow(view.HomeButton);
}
