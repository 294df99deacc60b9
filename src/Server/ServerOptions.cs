namespace Lumora.Server;

/// <summary>The settings that the command line can change.</summary>
public sealed record ServerOptions
{
    private const string Usage = "Options: --data FOLDER, --listen http://127.0.0.1:5270, --certificate PEM_FILE (with its key; for an https address), "
        + "--connections 5000, --connections-per-address 100, --new-megabytes-per-address 400 (for the accounts that it makes in a day), "
        + "--neighbours 29 (who fill a division of the cup)";

    public string Data { get; init; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Lumora.Server");
    /// <summary>The address to listen at. Port 0 takes any that is free.</summary>
    public string Listen { get; init; } = "http://127.0.0.1:5270";
    public string? Certificate { get; init; }
    /// <summary>The greatest number of connections at a time. Each game holds one of them while it runs.</summary>
    public int Connections { get; init; } = 5000;
    public int ConnectionsPerAddress { get; init; } = 100;
    /// <summary>How many megabytes all accounts that an address creates in one day may ever store. Players behind a proxy share them.</summary>
    public int NewMegabytesPerAddress { get; init; } = 400;
    /// <summary>How many neighbours fill a division at most. If places stay free, the game adds some whom the server does not know.</summary>
    public int Neighbours { get; init; } = 29;
    /// <summary>The longest time from the head of a request to the last byte of its answer. The game itself waits ten seconds at most.</summary>
    public TimeSpan LongestRequest { get; init; } = TimeSpan.FromSeconds(30);
    public TimeProvider Time { get; init; } = TimeProvider.System;
    /// <summary>Returns the free space in bytes on the disk where a folder lies.</summary>
    public Func<string, long> FreeDisk { get; init; } = static folder => new DriveInfo(folder).AvailableFreeSpace;

    /// <exception cref="ArgumentException">The words are not understood. The message is meant for whoever typed them.</exception>
    public static ServerOptions Parse(params string[] words)
    {
        var options = new ServerOptions();
        foreach (var pair in words.Chunk(2))
            options = pair switch
            {
                ["--data", { Length: > 0 } folder] => options with { Data = Path.GetFullPath(folder) },
                ["--certificate", var file] => options with { Certificate = file },
                ["--listen", var address] when Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri is { Scheme: "http" or "https", AbsolutePath: "/" } =>
                    options with { Listen = address },
                ["--connections", var number] when int.TryParse(number, out var most) && most > 0 => options with { Connections = most },
                ["--connections-per-address", var number] when int.TryParse(number, out var most) && most > 0 => options with { ConnectionsPerAddress = most },
                ["--new-megabytes-per-address", var number] when int.TryParse(number, out var most) && most > 0 => options with { NewMegabytesPerAddress = most },
                ["--neighbours", var number] when int.TryParse(number, out var most) && most >= 0 => options with { Neighbours = most },
                _ => throw new ArgumentException($"{string.Join(' ', pair)} is not understood. {Usage}"),
            };
        if (options.Listen.StartsWith("https", StringComparison.OrdinalIgnoreCase) && options.Certificate is null)
            throw new ArgumentException($"An https address needs a certificate. {Usage}");
        return options;
    }
}
