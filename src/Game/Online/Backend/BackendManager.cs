using System.Net;
using System.Security.Cryptography;
using System.Text;
using Lumora.Data;
using static Lumora.Online.GameServerClient;

namespace Lumora.Online;

/// <summary>
/// Sends all requests to the game server. This part of the class logs in. The game never waits for the login, and sends nothing if it has no server
/// address.
/// </summary>
public sealed partial class BackendManager : SingletonBaseDataManager<BackendManager, BackendManager.LastBatchData>
{
    /// <summary>
    /// The name of the file in which the login's token is kept between launches. Only the present user of the computer can read it.
    /// </summary>
    public const string SessionTokenKey = "session-token";

    private const string DebugModeKey = "CloudSave.DebugMode";

    private sealed record LoginAnswer(string? Token);

    /// <summary>
    /// The requests to the server that have failed and have not succeeded since. A failure is only logged when it is not in this list, because a
    /// server may be out of reach for days.
    /// </summary>
    private static readonly HashSet<string> Failing = [];

    private static Uri? _uri;
    private static string _serverKey = "";
    private static GameServerClient? _client;
    private static Session? _session;
    private static Task? _login;
    private static Action? _waitingForLogin;
    private static string? _deviceId;
    private static bool? _debugMode;

    /// <summary>
    /// Whether the player is logged in to the server. If the login was kept from the last launch, this does not prove that the server can be reached.
    /// </summary>
    public static bool Authenticated => _session is not null;
    public static string? UserId => _session?.UserId;
    /// <summary>Whether the game has been given a usable server address. The server itself may still be out of reach.</summary>
    public static bool HasServer => _client is not null;
    /// <summary>The id with which the game logs in. Whoever knows it can play as this player.</summary>
    public static string DeviceId => _deviceId ??= GetUdid();
    public static bool CloudSaveIsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlocked(FeatureNames.Cloudsave);

    /// <summary>Whether every read and write of the cloud save is logged.</summary>
    public static bool DebugMode
    {
        get => _debugMode ??= Preferences.GetInt(DebugModeKey) > 0;
        set
        {
            _debugMode = value;
            Preferences.SetInt(DebugModeKey, value ? 1 : 0);
        }
    }

    // Names the server and the device id for which a token was issued. It is not valid for any other.
    private static string TokenOwner => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{_uri!.GetLeftPart(UriPartial.Authority)} {DeviceId}")));

    public static string GetUdid() => Device.Id.Replace("-", "").ToLowerInvariant();

    /// <summary>
    /// Sets the server's address and logs in. Called once in each launch. Never throws. The cloud save is set up even if the login has failed.
    /// </summary>
    public static async Task AuthAsync(string address, string serverKey)
    {
        // A game that is not saved must neither claim mail nor write the player's cloud save.
        if (string.IsNullOrWhiteSpace(address) || DataFolder.IsLeftAlone)
            return;
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || !PKNetworkService.IsSafe(uri))
        {
            Log.Error($"[Backend] {address} is not used: a server needs an https address, unless it is on this machine.");
            return;
        }

        (_uri, _serverKey, _client, _session) = (uri, serverKey, new(uri), null);
        await TryAuthAsync(fetchCloudData: true);
        CloudDataManager.Init();
    }

    /// <summary>Logs in to the server if the player is not logged in. Never throws.</summary>
    /// <param name="fetchCloudData">Whether to read the cloud save's summary too. False for callers that the summary may be waiting for.</param>
    public static async Task TryAuthAsync(bool fetchCloudData)
    {
        if (_client is null || Authenticated)
            return;
        if (_login is not { IsCompleted: false })
            _login = LogIn(_client);
        await _login;
        if (fetchCloudData && Authenticated)
            await TryGetCloudSaveInfoAsync();
    }

    /// <summary>Logs in as the player of another device, by that device's id. Throws when the server does not accept the id.</summary>
    public static async Task ReloadSession(string id) => _session = await AuthenticateDevice(_client ?? throw new InvalidOperationException("There is no server"), id);

    /// <summary>Logs out of the server. The next access to the cloud save logs in again.</summary>
    public static void Logout()
    {
        _session = null;
        DataFolder.Delete(SessionTokenKey);
    }

    /// <summary>
    /// Runs an action when the player is logged in to the server: at once if that is so already, otherwise after the first successful login.
    /// </summary>
    public static void WhenAuthenticated(Action start)
    {
        if (Authenticated)
            start();
        else
            _waitingForLogin += start;
    }

    private static async Task LogIn(GameServerClient client)
    {
        const string Topic = "login";
        try
        {
            _session = RestoreSession() ?? await AuthenticateDevice(client, DeviceId);
            Failing.Remove(Topic);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            if (Failing.Add(Topic))
                Log.Error($"[Backend] The login failed: {e.Message}");
            return;
        }
        (var waiting, _waitingForLogin) = (_waitingForLogin, null);
        waiting.Raise();
        SendDisplayName().Forget();
    }

    private static Session? RestoreSession()
    {
        if (TryReadToken() is not { } stored)
            return null;
        if (Encoding.UTF8.GetString(stored).Split(' ') is not [var owner, var token] || owner != TokenOwner || Session.Parse(token) is not { } session)
        {
            Logout();
            return null;
        }
        if (session.Expiry < Clock.UtcNow.AddDays(1))
            return null;
        Log.Info("[Cloud Save] Session restored");
        return session;
    }

    /// <summary>
    /// Reads the token that was kept from the last login. Null when there is none or it cannot be read, so that the game has to log in again.
    /// </summary>
    private static byte[]? TryReadToken()
    {
        try
        {
            return DataFolder.Read(SessionTokenKey);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[Backend] The last session cannot be read: {e.Message}");
            return null;
        }
    }

    private static async Task<Session> AuthenticateDevice(GameServerClient client, string id)
    {
        var answer = await client.Send<LoginAnswer>(new(HttpMethod.Post, "login", new { server_key = _serverKey, device_id = id }), null);
        var session = Session.Parse(answer.Token) ?? throw new FormatException("The answer holds no token.");
        Log.Info($"[Cloud Save] Authentication using DeviceID: {id[..Math.Min(4, id.Length)]}…");
        try
        {
            DataFolder.WritePrivate(SessionTokenKey, Encoding.UTF8.GetBytes($"{TokenOwner} {session.AuthToken}"));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The session is used all the same. When the disk cannot be written, the cloud save is needed most.
            Log.Warning($"[Backend] The session is not kept for the next start: {e.Message}");
        }
        return session;
    }

    /// <summary>
    /// Sends a request to the server as the player who is logged in. If the server no longer accepts the login, this logs in again and repeats the
    /// request once.
    /// </summary>
    private static async Task<T> Call<T>(Request request) where T : class
    {
        var session = _session;
        try
        {
            return await Send();
        }
        catch (HttpRequestException e) when (e.StatusCode == HttpStatusCode.Unauthorized)
        {
            if (_session == session)
                Logout();
            await TryAuthAsync(fetchCloudData: false);
            return await Send();
        }

        Task<T> Send() => _client is null || _session is null ? throw new InvalidOperationException("Session or client is null") : _client.Send<T>(request, _session);
    }
}
