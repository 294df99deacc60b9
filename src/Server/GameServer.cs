using System.Security.Claims;
using System.Security.Cryptography.X509Certificates;
using System.Text.Json;
using Microsoft.AspNetCore.Authentication;
using Microsoft.AspNetCore.Authentication.JwtBearer;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.Configuration;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Logging;

namespace Lumora.Server;

/// <summary>The server with its routes and what stands behind them. All but the login need a token, and act for that token's player.</summary>
public sealed class GameServer : IAsyncDisposable
{
    internal const int LargestRequest = 8 << 20;

    private readonly Database _database;

    public GameServer(ServerOptions options)
    {
        var folder = new ServerFolder(options.Data);
        Key = folder.Secret("server-key", 32);
        _database = new(folder.Make("server.db"));
        Mails = new(_database);
        var newcomers = new Newcomers(_database, options);
        var accounts = new Accounts(_database, newcomers, Key, folder.Secret("signing-secret", 64), options.Time);
        var door = new Door(options);
        var storage = new StorageObjects(_database, newcomers, door);
        var leaderboards = new Leaderboards(_database, Mails, options);

        App = Build(options, accounts, door);
        App.Use(door.Guard);
        App.UseAuthentication();
        App.UseAuthorization();
        var api = App.MapGroup("api/vexmala/v1").RequireAuthorization();
        api.MapPost("login", accounts.LogIn).AllowAnonymous();
        api.MapPut("account", accounts.Rename);
        api.MapGet("storage", storage.Read);
        api.MapPut("storage", storage.Write);
        api.MapGet("leaderboards/list", leaderboards.List);
        api.MapGet("leaderboards/{id}/records", leaderboards.Around);
        api.MapPost("leaderboards/{id}/records", leaderboards.Add);
        api.MapGet("mails/list", async (HttpContext context, ClaimsPrincipal caller) =>
        {
            await leaderboards.Settle(context, caller);
            return Mails.List(caller);
        });
        api.MapPut("mails/{id}/claimed", Mails.Claim);
    }

    public WebApplication App { get; }
    public Mails Mails { get; }
    /// <summary>The key that a game must know to log in.</summary>
    public string Key { get; }
    /// <summary>The address that the server listens at. It is known once the server has started.</summary>
    public string Address => App.Urls.First();

    public async ValueTask DisposeAsync()
    {
        await App.DisposeAsync();
        _database.Dispose();
    }

    // Uses an empty builder, so that no variable of the environment and no stray file moves the server off its address.
    private static WebApplication Build(ServerOptions options, Accounts accounts, Door door)
    {
        var builder = WebApplication.CreateEmptyBuilder(new() { ContentRootPath = AppContext.BaseDirectory });
        var (certificate, chain) = options.Certificate is { } file ? (X509Certificate2.CreateFromPemFile(file), new X509Certificate2Collection()) : default;
        chain?.ImportFromPemFile(options.Certificate!);
        builder.WebHost.UseKestrelCore().UseKestrelHttpsConfiguration().UseUrls(options.Listen).ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = LargestRequest;
            kestrel.ConfigureHttpsDefaults(https => (https.ServerCertificate, https.ServerCertificateChain) = (certificate, chain));
            kestrel.ConfigureEndpointDefaults(endpoint =>
            {
                // One request at a time on each connection, so that their number limits both.
                endpoint.Protocols = HttpProtocols.Http1;
                endpoint.Use(door.Guard);
            });
        });
        // The host does not log a start that fails, because whoever asked for it tells the reason in one line.
        builder.Logging.AddSimpleConsole().SetMinimumLevel(LogLevel.Warning).AddFilter("Microsoft.Extensions.Hosting", LogLevel.None);

        var services = builder.Services.AddSingleton(options.Time).AddRoutingCore().AddWebEncoders().AddAuthorization();
        // The usual AddAuthentication would keep keys for cookies in the owner's home folder.
        services.AddAuthenticationCore(static authentication => authentication.DefaultScheme = JwtBearerDefaults.AuthenticationScheme);
        services.AddSingleton<IAuthenticationConfigurationProvider, NoConfiguration>();
        new AuthenticationBuilder(services).AddJwtBearer(accounts.CheckTokens);
        services.ConfigureHttpJsonOptions(static json =>
        {
            json.SerializerOptions.PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower;
            json.SerializerOptions.RespectNullableAnnotations = json.SerializerOptions.RespectRequiredConstructorParameters = true;
        });
        return builder.Build();
    }

    private sealed class NoConfiguration : IAuthenticationConfigurationProvider
    {
        public IConfiguration AuthenticationConfiguration { get; } = new ConfigurationManager();
    }
}
