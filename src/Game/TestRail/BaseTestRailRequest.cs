using Newtonsoft.Json.Linq;

namespace Lumora.TestRail;

/// <summary>One request to the service. Ids go into its path as they are.</summary>
/// <param name="data">What is sent; without it an empty object.</param>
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
