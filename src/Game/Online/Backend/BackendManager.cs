using System.Net;
using System.Security.Cryptography;
using System.Text;
using Lumora.Data;
using static Lumora.Online.GameServerClient;

namespace Lumora.Online;

/// <summary>
/// The game's one door to its server. This part logs in; nothing in the game waits for that, and without an address
/// nothing is sent.
/// </summary>
public sealed partial class BackendManager : SingletonBaseDataManager<BackendManager, BackendManager.LastBatchData>
{
    /// <summary>Names a file that only this user can read.</summary>
    public const string SessionTokenKey = "session-token";

    private const string DebugModeKey = "CloudSave.DebugMode";

    private sealed record LoginAnswer(string? Token);

    /// <summary>What has failed and not worked since. Each is logged once: a server may be away for days.</summary>
    private static readonly HashSet<string> Failing = [];

    private static Uri? _uri;
    private static string _serverKey = "";
    private static GameServerClient? _client;
    private static Session? _session;
    private static Task? _login;
    private static Action? _waitingForLogin;
    private static string? _deviceId;
    private static bool? _debugMode;

    /// <summary>There is a session. One that was restored says nothing of whether the server is there.</summary>
    public static bool Authenticated => _session is not null;
    public static string? UserId => _session?.UserId;
    /// <summary>The game was given an address that it can use, whether or not anybody answers there.</summary>
    public static bool HasServer => _client is not null;
    /// <summary>Who knows it can play as this player.</summary>
    public static string DeviceId => _deviceId ??= GetUdid();
    public static bool CloudSaveIsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlocked(FeatureNames.Cloudsave);

    /// <summary>Logs every read and write of the cloud save.</summary>
    public static bool DebugMode
    {
        get => _debugMode ??= Preferences.GetInt(DebugModeKey) > 0;
        set
        {
            _debugMode = value;
            Preferences.SetInt(DebugModeKey, value ? 1 : 0);
        }
    }

    // A stored token is worth nothing at another server, and is another player's once the device id has been replaced.
    private static string TokenOwner => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{_uri!.GetLeftPart(UriPartial.Authority)} {DeviceId}")));

    public static string GetUdid() => Device.Id.Replace("-", "").ToLowerInvariant();

    /// <summary>Once a run. Never fails; the cloud save is set up also when the login did not work.</summary>
    public static async Task AuthAsync(string address, string serverKey)
    {
        // A run that is not saved must neither take letters nor pass for her game.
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

    /// <summary>Gets a session if there is none. Never fails.</summary>
    /// <param name="fetchCloudData">False from wherever the summary may be waiting for this very call.</param>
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

    /// <summary>Logs in as the player of another device. Fails when the server does not take that id.</summary>
    public static async Task ReloadSession(string id) => _session = await AuthenticateDevice(_client ?? throw new InvalidOperationException("There is no server"), id);

    /// <summary>The next read or write of the cloud save logs in again.</summary>
    public static void Logout()
    {
        _session = null;
        DataFolder.Delete(SessionTokenKey);
    }

    /// <summary>Runs it now, or once when a login has worked.</summary>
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

    /// <summary>Without it there is a new login.</summary>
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
            // When the disk refuses, the cloud is needed most.
            Log.Warning($"[Backend] The session is not kept for the next start: {e.Message}");
        }
        return session;
    }

    /// <summary>With the session that there is. When the server refuses that one, once more after a new login.</summary>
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
