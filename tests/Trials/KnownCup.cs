using Lumora.Events;
using Lumora.Online;

namespace Lumora.Trials;

public sealed class KnownCup : KnownEvent
{
    public override string Name => "cup";

    /// <summary>The record of the cup on this computer. It is null with a server, which keeps its own.</summary>
    private static TownCupDataManager.TownCupData? Town => BackendManager.HasServer ? null : TownCupDataManager.Instance.Data;

    public override bool IsOn() => ChampionsCupEventManager.IsRunning;
    public override TimeSpan? Left() => ChampionsCupEventManager.Timer?.TimeLeft;
    public override DateTime End() => Town?.SeasonEnd ?? default;
    public override long Points() => Town?.Score ?? 0;
    public override long Prizes() => Town is { } town ? town.SettledEnds.Count - town.Results.Count : 0;
    public override string File() => TownCupDataManager.Instance.RelativeFilePath;
}
