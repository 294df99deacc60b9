using System.Text;
using Lumora.Online;

namespace Lumora.Scenes;

/// <summary>A server that promotes games of its own: it lists them, hands out their clips, and notes which were seen and tapped.</summary>
public sealed class TrialPublisher : IDisposable
{
    private readonly AskedServer _server;

    public TrialPublisher() => _server = new(Answer);

    /// <summary>The answer to the request for the list, as JSON. "{0}" stands for the server's address.</summary>
    public string List { get; set; } = """
        { "lines": [
          { "external_id": "harbour", "app_title": "Harbour Lights", "creative_type": "video", "creative_url": "{0}clips/harbour", "impression_url": "{0}seen/harbour", "click_url": "{0}tapped?game=harbour", "result_url": "{0}games/harbour" },
          { "external_id": "park", "app_title": "Park Bench", "creative_type": "video", "creative_url": "{0}clips/park", "impression_url": "{0}seen/park", "click_url": "{0}tapped?game=park", "result_url": "{0}games/park" }
        ] }
        """;

    /// <summary>The status that a request gets in place of its answer, by the request's line.</summary>
    public Func<string, int?>? Trouble { get; set; }

    public string Address => _server.Address;
    public AskedServer.Heard[] Requests => [.. _server.Requests];
    /// <summary>The lines of all requests, without the addresses' queries.</summary>
    public string[] Lines => [.. Requests.Select(static request => request.Line.Split('?')[0])];

    /// <summary>Has the running game ask this server. Its SDK must have started already.</summary>
    public void Begin()
    {
        PKManager.Instance.RemoteConfig.AdsSettings.CrossPromoAddress = Address;
        CrossPromo.Init();
    }

    public void Dispose() => _server.Dispose();

    private (int Status, byte[] Body) Answer(AskedServer.Heard heard) => Trouble?.Invoke(heard.Line) is { } status
        ? (status, [])
        : (200, Encoding.UTF8.GetBytes(heard.Line.StartsWith("POST /promo/v1?", StringComparison.Ordinal) ? List.Replace("{0}", Address) : heard.Line));
}
