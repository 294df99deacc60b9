/*
 * Answers a few methods of a test-management API from memory. AskedServer passes each request to
 * Answer, which checks the login, splits the request's line and hands the parts to Do; Do reads or
 * changes Runs, and its status and JSON go back as bytes. Ids are places in the lists counted from
 * 1, so runs and results must only be appended, never removed or reordered.
 */
using System.Text;
using System.Text.RegularExpressions;
using Lumora.TestRail;
using Newtonsoft.Json.Linq;

namespace Lumora.Scenes;

/// <summary>A small test-management service: it keeps runs, their results and the files attached to those.</summary>
public sealed partial class TrialTestRail : IDisposable
{
    public const string User = "tester@example.org", Password = "tea:at five", Project = "7";

    public sealed class Run
    {
        public string Name = "";
        public string[] Cases = [];
        /// <summary>
        /// Sent is the body of the result as it came; Files holds the bodies of its attachments.
        /// </summary>
        public List<(string Case, JObject Sent, List<string> Files)> Results { get; } = [];
        public bool IsClosed;
    }

    private readonly AskedServer _server;

    public TrialTestRail() => _server = new(Answer);

    public string Address => _server.Address;
    public AskedServer.Heard[] Requests => [.. _server.Requests];
    /// <summary>The runs in the order of their ids, which begin at 1.</summary>
    public List<Run> Runs { get; } = [];

    /// <summary>
    /// With a password other than the default, the client is turned away with 401, which lets a
    /// caller try a failed login.
    /// </summary>
    public TestRailService Connect(string password = Password) => new(Address, User, password);

    public void Dispose() => _server.Dispose();

    /// <summary>
    /// "POST /index.php?/api/v2/add_result_for_case/1/42" gives the method add_result_for_case, the
    /// id 1 and the case 42. The last group is empty when there is no case, and a longer path
    /// doesn't match at all.
    /// </summary>
    [GeneratedRegex(@"^(\w+) /index\.php\?/api/v2/(\w+)/(\w+)(?:/(\w+))?$")]
    private static partial Regex Line { get; }

    private (int Status, byte[] Body) Answer(AskedServer.Heard heard)
    {
        var login = Convert.ToBase64String(Encoding.UTF8.GetBytes($"{User}:{Password}"));
        // The login is checked first, so a wrong one gives 401 even for an unknown method.
        var (status, answer) = heard.Login != $"Basic {login}" ? (401, Error("Wrong password")) : Line.Match(heard.Line) is { Success: true } line
            ? Do(line.Groups[2].Value, line.Groups[3].Value, line.Groups[4].Value, heard)
            : (404, Error("Unknown method"));
        return (status, Encoding.UTF8.GetBytes(answer?.ToString() ?? ""));
    }

    private static JObject Error(string text) => new() { ["error"] = text };

    /// <summary>
    /// The id depends on the method: get_runs and add_run ignore it, an attachment takes it as the
    /// number of a result, and the rest as the number of a run.
    /// </summary>
    private (int Status, JToken? Answer) Do(string method, string id, string caseId, AskedServer.Heard heard)
    {
        if (method == "get_runs")
            return (200, new JArray(Runs.Select(static run => run.Name)));
        if (method == "add_run")
        {
            var sent = JObject.Parse(heard.Body);
            Runs.Add(new() { Name = (string)sent["name"]!, Cases = [.. sent["case_ids"]!.Select(static test => (string)test!)] });
            // The count after adding is the new run's id: 1 for the first.
            return (200, new JObject { ["id"] = Runs.Count });
        }
        if (method == "add_attachment_to_result")
        {
            // The request names a result but no run, so the latest run is taken: id 2 means its
            // Results[1]. This stands before the check below and so applies to a closed run too.
            Runs[^1].Results[int.Parse(id) - 1].Files.Add(heard.Body);
            return (200, null);
        }
        // Id 1 is Runs[0]. An id of 0 or beyond the last gives null, which ends in the same 400 as
        // a closed run.
        if (Runs.ElementAtOrDefault(int.Parse(id) - 1) is not { IsClosed: false } run)
            return (400, Error($"Run {id} is closed or unknown"));
        switch (method)
        {
            case "add_result_for_case":
                run.Results.Add((caseId, JObject.Parse(heard.Body), []));
                return (200, new JObject { ["id"] = run.Results.Count });
            case "close_run":
                run.IsClosed = true;
                return (200, new JObject { ["is_completed"] = true });
            case "get_run":
                // Counts results sent with status_id 1. The cast to string accepts it as a number
                // or as text.
                return (200, new JObject { ["name"] = run.Name, ["passed_count"] = run.Results.Count(static result => (string?)result.Sent["status_id"] == "1") });
            default:
                return (404, Error("Unknown method"));
        }
    }
}
