/*
 * Builds requests for runs, results, tests and attachments: each factory method pairs an HTTP
 * method with a relative path, and nothing is sent until Execute gets a client, which puts its API
 * root before the path.
 */
using Newtonsoft.Json.Linq;

namespace Lumora.TestRail;

public sealed class TestRailRunRequests(string method, string url, object? data = null) : BaseTestRailRequest(method, url, data)
{
    public static TestRailRunRequests GetRun(string runId) => new(GetMethod, $"get_run/{runId}");
    public static TestRailRunRequests GetRuns(string projectId) => new(GetMethod, $"get_runs/{projectId}");
    public static TestRailRunRequests AddRun(string projectId, JObject requestBody) => new(PostMethod, $"add_run/{projectId}", requestBody);
    /// <summary>
    /// No data is passed, so the base class supplies an empty object and the posted body is {}.
    /// </summary>
    public static TestRailRunRequests UpdateRun(string runId) => new(PostMethod, $"update_run/{runId}");
    public static TestRailRunRequests CloseRun(string runId) => new(PostMethod, $"close_run/{runId}");
    public static TestRailRunRequests DeleteRun(string runId) => new(PostMethod, $"delete_run/{runId}");
}

public sealed class TestRailResultRequests(string method, string url, object? data = null) : BaseTestRailRequest(method, url, data)
{
    public static TestRailResultRequests GetResultsForCase(string runId, string caseId) => new(GetMethod, $"get_results_for_case/{runId}/{caseId}");

    /// <summary>
    /// Both ids are strings, so the compiler accepts them swapped: run 7 and case 42 must give
    /// add_result_for_case/7/42.
    /// </summary>
    public static TestRailResultRequests AddResultForCase(string runId, string caseId, JObject requestBody) =>
        new(PostMethod, $"add_result_for_case/{runId}/{caseId}", requestBody);
}

public sealed class TestRailTestsRequests(string method, string url, object? data = null) : BaseTestRailRequest(method, url, data)
{
    public static TestRailTestsRequests GetTests(string runId) => new(GetMethod, $"get_tests/{runId}");
}

public sealed class TestRailAttachmentsRequests(string method, string url, object? data = null) : BaseTestRailRequest(method, url, data)
{
    /// <summary>
    /// The path must begin with add_attachment: by that prefix the client reads the file at
    /// filePath and sends its bytes as multipart form data. Otherwise it would post the path string
    /// itself as JSON.
    /// </summary>
    public static TestRailAttachmentsRequests AddAttachmentToResult(string resultId, string filePath) => new(PostMethod, $"add_attachment_to_result/{resultId}", filePath);
}
