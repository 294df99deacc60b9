using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Lumora.Online;

[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
public sealed record LeaderboardRecordList(LeaderboardRecord[] Records);

/// <param name="Score">The score as a text, which is a whole number like the rank.</param>
/// <param name="Metadata">Further data as a JSON text, which contains "display_name".</param>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
public sealed record LeaderboardRecord(string OwnerId, string Score, string Rank, string Metadata);
