/*
 * Listens on a free local port and handles requests through the callback Hear, which starts the
 * next wait before it answers the present one. Requests can therefore overlap, so the answer
 * function may run on several threads at once, and the notes go into a concurrent queue.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Trying;

/// <summary>A web server on this machine that notes each request and answers as the test decides.</summary>
public sealed class AskedServer : IDisposable
{
    /// <param name="Line">The method and the path, such as "GET /clips/tea?again=1".</param>
    /// <param name="Login">The value of the header "Authorization".</param>
    public sealed record Heard(string Line, string Body, string? Type, string? Login);

    private readonly HttpListener _listener = new();
    private readonly Func<Heard, (int Status, byte[] Body)> _answer;

    public AskedServer(Func<Heard, (int Status, byte[] Body)> answer)
    {
        _answer = answer;
        // Port 0 lets the system pick a free port. The probe is closed at the end of the block, so
        // that the listener can take that port over.
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            Address = $"http://localhost:{((IPEndPoint)probe.LocalEndpoint).Port}/";
        }
        _listener.Prefixes.Add(Address);
        _listener.Start();
        _listener.BeginGetContext(Hear, null);
    }

    public string Address { get; }
    public ConcurrentQueue<Heard> Requests { get; } = [];

    public void Dispose() => _listener.Close();

    private void Hear(IAsyncResult result)
    {
        // Closing the listener also completes the pending wait, and EndGetContext would throw
        // then.
        if (!_listener.IsListening)
            return;
        var context = _listener.EndGetContext(result);
        _listener.BeginGetContext(Hear, null);
        var request = context.Request;
        using var body = new StreamReader(request.InputStream);
        var heard = new Heard($"{request.HttpMethod} {request.RawUrl}", body.ReadToEnd(), request.ContentType, request.Headers["Authorization"]);
        // Noted before the answer is made, so a request is in the queue even when the answer
        // function throws.
        Requests.Enqueue(heard);
        using var response = context.Response;
        (response.StatusCode, var answer) = _answer(heard);
        response.OutputStream.Write(answer);
    }
}
