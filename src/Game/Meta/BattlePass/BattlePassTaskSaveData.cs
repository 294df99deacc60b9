namespace Lumora.Meta;

/// <summary>Names one quest of the season.</summary>
public sealed record BattlePassTaskSaveData(string SaveId);
