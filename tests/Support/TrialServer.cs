using System.Net;
using System.Net.Sockets;

namespace Trying;

/// <summary>A web server on this machine that offers the files of one folder.</summary>
public sealed class TrialServer : IDisposable
{
    private readonly HttpListener _listener = new();

    /// <param name="continues">Whether the server can send a file from the middle on.</param>
    public TrialServer(string folder, bool continues)
    {
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            Address = $"http://localhost:{((IPEndPoint)probe.LocalEndpoint).Port}/";
        }
        _listener.Prefixes.Add(Address);
        _listener.Start();
        _listener.BeginGetContext(Answer, null);

        void Answer(IAsyncResult result)
        {
            if (!_listener.IsListening)
                return;
            var context = _listener.EndGetContext(result);
            _listener.BeginGetContext(Answer, null);
            using var response = context.Response;
            var file = Path.Combine(folder, context.Request.Url!.Segments[^1]);
            if (!File.Exists(file))
            {
                response.StatusCode = 404;
                return;
            }

            var bytes = File.ReadAllBytes(file);
            var from = continues && context.Request.Headers["Range"] is { } range ? int.Parse(range["bytes=".Length..^1]) : 0;
            if (from > 0)
            {
                response.StatusCode = 206;
                response.Headers["Content-Range"] = $"bytes {from}-{bytes.Length - 1}/{bytes.Length}";
            }
            response.OutputStream.Write(bytes.AsSpan(from));
        }
    }

    public string Address { get; }

    public void Dispose() => _listener.Close();
}
