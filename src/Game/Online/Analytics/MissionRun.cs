namespace Lumora.Online;

/// <summary>The data that reports contain about the mission that the player is playing.</summary>
/// <param name="Tag">The mission's id among all missions, with its chapter.</param>
/// <param name="MissionId">The mission's own id, which is reported as the level. If it is not a number, 0 is reported.</param>
/// <param name="MissionType">The name of the kind of mission.</param>
public sealed record MissionRun(string Tag, string MissionId, string MissionType);
