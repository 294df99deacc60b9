#pragma warning disable RS0030 // Only testers use this class, with an address and files that they name. The game never creates one.
using System.Net.Http.Headers;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Lumora.TestRail;

/// <summary>Sends requests to version 2 of the service's HTTP interface. Every call blocks until the answer has been read.</summary>
public sealed class TestRailClient(string server)
{
    private const string Api = "index.php?/api/v2/", Attachment = "add_attachment";

    private readonly string _root = $"{server}{(server.EndsWith('/') ? "" : "/")}{Api}";

    public string User { get; set; } = "";
    public string Password { get; set; } = "";

    /// <param name="data">Is ignored, because the path contains all that the request needs.</param>
    public JToken SendGet(string path, object data) => Send(new(HttpMethod.Get, _root + path));

    /// <param name="data">The data to send as JSON, or the path of a file to attach.</param>
    /// <exception cref="HttpRequestException">The service refused, or did not answer.</exception>
    /// <exception cref="JsonException">The answer is not valid JSON.</exception>
    public JToken SendPost(string path, object data) => Send(new(HttpMethod.Post, _root + path)
    {
        Content = path.StartsWith(Attachment, StringComparison.Ordinal) ? FileContent((string)data) : new StringContent(JsonConvert.SerializeObject(data), Encoding.UTF8, "application/json"),
    });

    private static MultipartFormDataContent FileContent(string file) =>
        new() { { new ByteArrayContent(File.ReadAllBytes(file)), "attachment", Path.GetFileName(file) } };

    private static JToken Parse(string text)
    {
        if (text == "")
            return new JObject();
        using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
        return text.StartsWith('[') ? JArray.Load(reader) : JObject.Load(reader);
    }

    /// <summary>Returns the service's error message, if there is one.</summary>
    private static string Reason(string text)
    {
        try
        {
            return (string?)(Parse(text) as JObject)?["error"] ?? "No additional error message received";
        }
        catch (JsonException)
        {
            return text;
        }
    }

    private JToken Send(HttpRequestMessage request)
    {
        using var http = new HttpClient();
        using (request)
        {
            request.Headers.Authorization = new AuthenticationHeaderValue("Basic", Convert.ToBase64String(Encoding.UTF8.GetBytes($"{User}:{Password}")));
            using var response = http.Send(request);
            using var body = new StreamReader(response.Content.ReadAsStream());
            var text = body.ReadToEnd();
            return response.StatusCode == System.Net.HttpStatusCode.OK
                ? Parse(text)
                : throw new HttpRequestException($"TestRail answered {(int)response.StatusCode}: {Reason(text)}", null, response.StatusCode);
        }
    }
}
