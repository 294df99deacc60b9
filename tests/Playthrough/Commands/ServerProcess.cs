using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Reflection;

namespace Lumora.Playthrough;

/// <summary>The game server as its owner runs it: a program of its own, here on a free port. It ends by being killed.</summary>
public sealed class ServerProcess : IDisposable
{
    /// <summary>The server's limits for one address. They are high, because all players of a trial come from this machine.</summary>
    private const string Connections = "5000", Megabytes = "5000";

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    private readonly Process _process;
    private bool _isGone;

    /// <param name="address">The address of an earlier server, or null for a free port.</param>
    public ServerProcess(string folder, string? address = null)
    {
        address ??= FreeAddress();
        var program = typeof(ServerProcess).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(static stamp => stamp.Key == "Server").Value!;
        string[] words = [program, "--data", folder, "--listen", address, "--connections-per-address", Connections, "--new-megabytes-per-address", Megabytes];
        _process = Process.Start(new ProcessStartInfo("dotnet", words) { RedirectStandardOutput = true })!;
        var login = new TaskCompletionSource<(string, string)?>();
        _process.OutputDataReceived += (_, line) =>
        {
            if (line.Data?.Split(' ') is [.., "--server", var address, "--server-key", var key])
                login.TrySetResult((address, key));
            else if (line.Data is null)
                login.TrySetResult(null);
            else if (login.Task.IsCompleted)
                Console.Error.WriteLine($"The server: {line.Data}");
        };
        _process.BeginOutputReadLine();
        if (!login.Task.Wait(Patience) || login.Task.Result is not { } printed)
        {
            var end = login.Task.IsCompleted ? "ended" : $"been silent for {Patience.TotalSeconds} s";
            Dispose();
            throw new Finding($"The server has {end} without printing a command for the game");
        }
        Login = printed;
    }

    public (string Address, string Key) Login { get; }

    /// <summary>An address with a free port below those that systems lend to connections. One of those could go to any connection while the server is
    /// down, even to that of a game which looks for it, and the next server would find it taken.</summary>
    private static string FreeAddress()
    {
        while (true)
        {
            using var trial = new TcpListener(IPAddress.Loopback, Random.Shared.Next(20000, 32000));
            try
            {
                trial.Start();
                return $"http://{trial.LocalEndpoint}";
            }
            catch (SocketException)
            {
            }
        }
    }

    /// <summary>Kills the server. A second call does nothing.</summary>
    public void Dispose()
    {
        if (_isGone)
            return;
        _isGone = true;
        _process.Kill();
        _process.WaitForExit();
        _process.Dispose();
    }
}
