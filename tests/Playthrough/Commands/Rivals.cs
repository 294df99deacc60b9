/*
 * Sets the first and the last evening of a play against each other on one cloud account, and asks
 * the server after each kill whose game it holds. Run takes the figures of both saves once, then
 * lets PlayAndKill run one computer, chosen by chance, in a process of its own. ReadCloud fetches
 * what the server has, and Judge compares it with the two sets of figures. Both folders carry the
 * same device id, which makes the two games rivals for one account. The server and its data last
 * for the whole run, while the folders are replaced after a number of kills.
 */
using System.Diagnostics;
using System.Net.Http.Json;
using System.Text.Json;
using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Story;

namespace Lumora.Playthrough;

/// <summary>Plays the same account on two computers, one with an early game and one with a late one, and kills them again and again while they save
/// to the cloud. After each kill the save on the server must be wholly one of the two games.</summary>
public sealed class Rivals(int seed, Diary diary)
{
    /// <summary>
    /// The upper bound is exclusive, so a game is killed after 1 to 59 reports.
    /// </summary>
    private const int MostReports = 60;
    /// <summary>The number of kills after which both games begin anew. Otherwise the early one would overtake the late one.</summary>
    private const int KillsOfAGame = 10;

    private readonly Random _chance = new(seed);

    /// <summary>One of the computers, with the folder of its game and its date.</summary>
    private sealed record Computer(string Name, ScratchFolder Folder, DateTime Now);

    /// <summary>
    /// The folder must hold evenings of which the last is ahead of the first in at least one
    /// measure, or Judge cannot tell the games apart.
    /// </summary>
    public string Run(int times, string saves)
    {
        // Sorted by date, because SavedDay.All sorts by file name, where day-10 comes before
        // day-2.
        var evenings = SavedDay.All(saves, SavedDay.Evening).OrderBy(static evening => evening.Now).ToList();
        // Declared before the server, so that it is disposed after it: the server is dead by the
        // time its data is deleted.
        using var data = new ScratchFolder();
        using var server = new ServerProcess(data.Path);
        var device = $"{Guid.NewGuid()}";
        Computer[] computers = [];
        var (watch, held) = (Stopwatch.StartNew(), new Dictionary<string, int> { ["early"] = 0, ["late"] = 0, ["none"] = 0 });
        var (early, late) = (Measure(evenings[0]), Measure(evenings[^1]));
        using var http = new HttpClient { BaseAddress = new($"{server.Login.Address}/api/vexmala/v1/") };
        for (var kill = 0; kill < times; kill++)
        {
            // True at kills 0, 10, 20 and so on. At kill 0 there are no folders yet to dispose.
            if (kill % KillsOfAGame == 0)
            {
                Array.ForEach(computers, static computer => computer.Folder.Dispose());
                computers = [Make("early", evenings[0]), Make("late", evenings[^1])];
            }
            var side = _chance.Next(2);
            computers[side] = PlayAndKill(computers[side], server.Login);
            var found = Judge(ReadCloud(http, server.Login.Key, device.Replace("-", "")).Result, early, late);
            held[found]++;
            diary.Write(computers[side].Now, $"the {computers[side].Name} game was killed; the cloud holds {found}");
        }
        foreach (var computer in computers)
            computer.Folder.Dispose();
        return $"rivals: seed {seed}, {times} kills; the server held the early game {held["early"]} times, the late one {held["late"]} times and never a mixture; took {watch.Elapsed.TotalSeconds:0} s";

        Computer Make(string name, SavedDay evening)
        {
            var folder = new ScratchFolder();
            evening.Unpack(folder.Path);
            // Written after the save is unpacked, so that it replaces a device id that the save
            // may have brought.
            File.WriteAllText(Path.Combine(folder.Path, CloudTrial.DeviceIdFile), device);
            return new(name, folder, evening.Now.AddMinutes(5));
        }
    }

    private Computer PlayAndKill(Computer computer, (string Address, string Key) server)
    {
        using var game = new VictimProcess(computer.Folder.Path, computer.Now, _chance.Next(), "--server", server.Address, "--server-key", server.Key);
        // Only lines that are reports count down. A null line means that the game has ended by
        // itself, which is an error here.
        for (var reports = _chance.Next(1, MostReports); reports > 0;)
            reports -= Belongings.IsReport(game.ReadLine() ?? throw game.DidNotPlayOn()) ? 1 : 0;
        // Up to 19 ms more, so that the kill does not always fall right behind a report.
        Thread.Sleep(_chance.Next(20));
        game.Kill();
        return computer with { Now = game.Last.Time.AddSeconds(30) };
    }

    /// <summary>Numbers of a game that only grow, each from a record of its own.</summary>
    private static long[] Measure(Func<string, Type, object?> record) => record("PlayerData", typeof(PlayerData)) is not PlayerData player ? [] :
    [
        player.Likes,
        ((NarrativeData?)record("NarrativeData", typeof(NarrativeData)))?.StoryData.Sum(static story => story.PurchasedSlices.Count) ?? 0,
        ((MergeData?)record("MainMergeData", typeof(MergeData)))?.TokenUnlockData.Sum(static chain => chain.UnlockedLevels.Count) ?? 0,
        ((House.RoomData?)record("RoomData_Kitchen", typeof(House.RoomData)))?.CollectedTasks.Count ?? 0,
        ((House.RoomData?)record("RoomData_Bathroom", typeof(House.RoomData)))?.CollectedTasks.Count ?? 0,
    ];

    /// <summary>
    /// Launches the game on the save and reads the managers' data, so the figures stand in the same
    /// order as those from the cloud and can be compared by index.
    /// </summary>
    private static long[] Measure(SavedDay evening)
    {
        using var handset = new Handset(1) { Files = new(evening.Files), Now = evening.Now };
        handset.Launch();
        var managers = CloudDataManager.MakeAll();
        var measures = Measure((key, _) => managers.GetValueOrDefault(key)?.DataObject);
        handset.Close();
        return measures;
    }

    /// <summary>
    /// With early [10, 2, 5] and late [50, 8, 5] the third measure is ignored. A cloud of [55, 8,
    /// 5] gives only true, so "late"; [12, 3, 5] gives only false, so "early"; [55, 3, 5] gives
    /// both and is a mixture. Without player data there are no measures, and the answer is "none".
    /// </summary>
    private static string Judge(Dictionary<string, string> cloud, long[] early, long[] late)
    {
        var measures = Measure((key, type) => cloud.TryGetValue(key, out var json) ? CloudJson.Read(type, json) : null);
        if (measures.Length == 0)
            return "none";
        // Measures that both games have alike tell nothing.
        var sides = Enumerable.Range(0, late.Length).Where(i => late[i] > early[i]).Select(i => measures[i] >= late[i]).Distinct().ToArray();
        return sides switch
        {
            [true] => "late",
            [false] => "early",
            _ => throw new Finding($"The cloud save is mixed: {string.Join(", ", measures)}, and the late game began with {string.Join(", ", late)}"),
        };
    }

    /// <summary>
    /// Logs in with the device id of the games, and so reads their account. The result maps each
    /// record's key to its JSON text.
    /// </summary>
    private static async Task<Dictionary<string, string>> ReadCloud(HttpClient http, string key, string device)
    {
        using var login = await http.PostAsJsonAsync("login", new { server_key = key, device_id = device });
        var token = (await login.Content.ReadFromJsonAsync<JsonElement>()).GetProperty("token").GetString();
        using var request = new HttpRequestMessage(HttpMethod.Get, $"storage?collection={BackendManager.PlayerDataCollectionKey}") { Headers = { Authorization = new("Bearer", token) } };
        using var answer = await http.SendAsync(request);
        return (await answer.Content.ReadFromJsonAsync<JsonElement>()).GetProperty("objects").EnumerateArray()
            .ToDictionary(static item => item.GetProperty("key").GetString()!, static item => item.GetProperty("value").GetString()!);
    }
}
