using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Lumora.TestRail;

/// <summary>
/// Records what checks of the lessons have found. For testers: nothing in the game uses it, and whoever does names the
/// service, the account and the project. Every call blocks, and its errors reach the caller.
/// </summary>
public sealed class TestRailService(string server, string username, string password)
{
    private readonly TestRailClient _client = new(server) { User = username, Password = password };

    public JObject GetRun(string runId) => TestRailRunRequests.GetRun(runId).Execute(_client);
    public JObject GetRuns(string projectId) => TestRailRunRequests.GetRuns(projectId).Execute(_client);
    public JObject GetTests(string runId) => TestRailTestsRequests.GetTests(runId).Execute(_client);
    public JObject GetResults(string runId, string caseId) => TestRailResultRequests.GetResultsForCase(runId, caseId).Execute(_client);

    /// <summary>A run of these cases alone.</summary>
    /// <returns>Its id.</returns>
    public string AddNewRun(string runName, JArray casesJson, string runDescription, string projectId)
    {
        var run = new JObject { ["name"] = runName, ["description"] = runDescription, ["include_all"] = false, ["case_ids"] = casesJson };
        return TestRailRunRequests.AddRun(projectId, run).Execute(_client)["id"]!.ToString();
    }

    /// <returns>The result's id, for its attachments.</returns>
    public string AddResultForCase(string runId, string caseId, TestRailStatuses status, string reason)
    {
        // The service takes the status as text.
        var result = new JObject { ["status_id"] = ((int)status).ToString(CultureInfo.InvariantCulture), ["comment"] = reason };
        return (string)TestRailResultRequests.AddResultForCase(runId, caseId, result).Execute(_client)["id"]!;
    }

    public void AddAttachmentToResult(string resultId, string filePath) => TestRailAttachmentsRequests.AddAttachmentToResult(resultId, filePath).Execute(_client);
    public void CloseRun(string runId) => TestRailRunRequests.CloseRun(runId).Execute(_client);
}
