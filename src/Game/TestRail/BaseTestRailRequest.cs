using Newtonsoft.Json.Linq;

namespace Lumora.TestRail;

/// <summary>A request to the test-management service. Ids are put into its path unchanged.</summary>
/// <param name="data">The data to send. If it is null, an empty object is sent.</param>
public class BaseTestRailRequest(string method, string url, object? data = null)
{
    public const string GetMethod = "GET", PostMethod = "POST";

    private readonly string _method = method, _url = url;
    private readonly object _data = data ?? new JObject();

    /// <exception cref="InvalidCastException">The answer is a list.</exception>
    public JObject Execute(TestRailClient client) => (JObject)(_method switch
    {
        GetMethod => client.SendGet(_url, _data),
        PostMethod => client.SendPost(_url, _data),
        _ => throw new ArgumentException("Unknown method"),
    });
}
