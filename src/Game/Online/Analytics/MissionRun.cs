namespace Lumora.Online;

/// <summary>What the level reports say of a mission.</summary>
/// <param name="Tag">Its id among all missions.</param>
/// <param name="MissionId">Its own id, reported as the level: 0 when it is no number.</param>
/// <param name="MissionType">The name of its kind.</param>
public sealed record MissionRun(string Tag, string MissionId, string MissionType);
