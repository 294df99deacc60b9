namespace Lumora.Meta;

/// <summary>How far one quest of the season has come.</summary>
public class BaseBattlePassTask
{
    public int Progress { get; init; }
    public int MaxProgress { get; init; }
}
