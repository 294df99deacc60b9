using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Lumora.Online;

[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
public sealed record LeaderboardRecordList(LeaderboardRecord[] Records);

/// <param name="Score">A whole number, like the rank.</param>
/// <param name="Metadata">A JSON text, with "display_name".</param>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
public sealed record LeaderboardRecord(string OwnerId, string Score, string Rank, string Metadata);
