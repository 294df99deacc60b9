using System.Net;
using System.Net.Sockets;

namespace Trying;

/// <summary>Sends requests to a server on this machine as if they came from another address.</summary>
public static class LocalCaller
{
    /// <param name="address">One of this machine's own addresses: 127.0.0.1, 127.0.0.2 and so on.</param>
    public static HttpClient From(string address) => new(new SocketsHttpHandler
    {
        UseProxy = false,
        ConnectCallback = async (context, end) =>
        {
            var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
            socket.Bind(new IPEndPoint(IPAddress.Parse(address), 0));
            await socket.ConnectAsync(context.DnsEndPoint, end);
            return new NetworkStream(socket, ownsSocket: true);
        },
    });
}
