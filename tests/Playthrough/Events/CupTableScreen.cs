using Lumora.Events;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Playthrough;

public sealed class CupPlay : EventPlay
{
    /// <summary>The seasons of the cup whose results wait. The player sees them all at once.</summary>
    public override IEnumerable<EventRun> Runs => ChampionsCupEventManager.Results.Select(static (result, i) =>
        new EventRun($"HarbourCup in {ChampionsCupEventDataManager.PreviousLeagueType}", ChampionsCupEventDataManager.LastEndDate.AddMinutes(i), 0, 0, IsEndSeen: true) { Place = ChampionsCupEventManager.GetPlace(result) });

    public override Task Begin() => TrialCup.Enter();
}

/// <summary>The cup's table. The player only looks at it.</summary>
public sealed class CupTableScreen : KnownScreen<ChampionsCupEventLeaderboardPopup>
{
    public override async Task Show(Tour tour)
    {
        await TrialCup.Enter();
        foreach (var league in Enum.GetValues<LeagueType>().Reverse())
        {
            TrialCup.MoveTo(league);
            TrialCup.Score(60);
            await tour.OpenPopup<ChampionsCupEventLeaderboardPopup>($"{league}");
            if (league == LeagueType.Silver)
            {
                BasePopup.Top!.GetBelow<VerticalListView>()!.ContainerNormalizedPosition = 1;
                await tour.Picture<ChampionsCupEventLeaderboardPopup>("end");
            }
            await Popup.CloseAllAsync();
        }
    }

    public override IEnumerable<string> Disorder()
    {
        var rows = BasePopup.Get<ChampionsCupEventLeaderboardPopup>()!.AllBelow<LeaderboardItemView>();
        if (ChampionsCupEventManager.IsRunning && rows.Count() != DivisionPlayersAmount)
            yield return $"the cup's table has {rows.Count()} rows";
    }
}
