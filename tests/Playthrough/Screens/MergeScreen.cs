using Lumora.Merge;

namespace Lumora.Playthrough;

public sealed class MergeScreen : KnownScreen<MergePage>
{
    private static GameController Board => GameService.CurrentGameContainer.GameController!;

    public override async Task Show(Tour tour)
    {
        var she = tour.She;
        await she.PlayUntil(static () => SensiblePlayer.Facing is MergePage);
        await tour.Picture<MergePage>();

        (string Name, Func<TokenWrapper, bool> Is)[] selections =
        [
            ("generator", static holder => holder.Token is GeneratorToken),
            ("thing", static holder => holder.TokenData is { Modifier: null, Level: > 1 }),
            ("web", static holder => holder.Token is TokenLocked),
        ];
        foreach (var (name, isWanted) in selections)
            if (Board.Grid.Holders.Where(static holder => holder.J < MergeGrid.MinGridHeight).FirstOrDefault(isWanted) is { } holder)
            {
                await she.Tap(holder.DragElement);
                await tour.Picture<MergePage>(name);
            }

        await she.PlayUntil(static () => Board.GetMechanics<TasksMechanics>()!.TaskList.TaskListElements.Exists(static card => card.IsCompleted) || !Board.MergeDataManager.EnergyController.HasEnergy);
        await tour.Picture<MergePage>("order");
        await she.Hand.Scroll(Player.PlaceOf(Board.Grid.ListView.Object), -20);
        await tour.Picture<MergePage>("below");
    }

    protected override Task Play(SensiblePlayer she, MergePage view)
    {
        she.Diary.Count(Deeds.BoardSeen);
        return new BoardPlay(she, Board).Move();
    }
}
