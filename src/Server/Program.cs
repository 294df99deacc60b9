/*
 * Runs the server until it is told to shut down; listed kinds of failure end it with exit code 1.
 */
using System.Security.Cryptography;
using Lumora.Server;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Hosting;

try
{
    // Parsing stays inside the try, so a mistyped option prints its message and usage, not a stack
    // trace.
    var options = ServerOptions.Parse(args);
    await using var server = new GameServer(options);
    await server.App.StartAsync();
    Console.WriteLine($"The server keeps its data in {options.Data}. Start the game against it with:");
    Console.WriteLine($"dotnet run --project src/Program -- --server {server.Address} --server-key {server.Key}");
    await server.App.WaitForShutdownAsync();
    return 0;
}
catch (Exception e) when (e is ArgumentException or IOException or UnauthorizedAccessException or CryptographicException or SqliteException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
