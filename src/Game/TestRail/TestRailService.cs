using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Lumora.TestRail;

/// <summary>Records the results of tests of the lessons. It is for testers, who name the service, the account and the project. The game itself never
/// uses it. Every call blocks and passes errors on to the caller.</summary>
public sealed class TestRailService(string server, string username, string password)
{
    private readonly TestRailClient _client = new(server) { User = username, Password = password };

    public JObject GetRun(string runId) => TestRailRunRequests.GetRun(runId).Execute(_client);
    public JObject GetRuns(string projectId) => TestRailRunRequests.GetRuns(projectId).Execute(_client);
    public JObject GetTests(string runId) => TestRailTestsRequests.GetTests(runId).Execute(_client);
    public JObject GetResults(string runId, string caseId) => TestRailResultRequests.GetResultsForCase(runId, caseId).Execute(_client);

    /// <summary>Adds a test run that contains only these cases.</summary>
    /// <returns>The id of the run.</returns>
    public string AddNewRun(string runName, JArray casesJson, string runDescription, string projectId)
    {
        var run = new JObject { ["name"] = runName, ["description"] = runDescription, ["include_all"] = false, ["case_ids"] = casesJson };
        return TestRailRunRequests.AddRun(projectId, run).Execute(_client)["id"]!.ToString();
    }

    /// <returns>The id of the result, which attachments need.</returns>
    public string AddResultForCase(string runId, string caseId, TestRailStatuses status, string reason)
    {
        // The service expects the status as text.
        var result = new JObject { ["status_id"] = ((int)status).ToString(CultureInfo.InvariantCulture), ["comment"] = reason };
        return (string)TestRailResultRequests.AddResultForCase(runId, caseId, result).Execute(_client)["id"]!;
    }

    public void AddAttachmentToResult(string resultId, string filePath) => TestRailAttachmentsRequests.AddAttachmentToResult(resultId, filePath).Execute(_client);
    public void CloseRun(string runId) => TestRailRunRequests.CloseRun(runId).Execute(_client);
}
