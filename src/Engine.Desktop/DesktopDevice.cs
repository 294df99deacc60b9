using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Text;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>The services that a desktop computer has for the game.</summary>
internal sealed unsafe class DesktopDevice : DeviceServices, IDisposable
{
    private readonly string _data;
    private readonly Window _window;
    private readonly Rumble _rumble = new();
    private volatile bool _isOnline = NetworkInterface.GetIsNetworkAvailable();

    public DesktopDevice(string data, Window window)
    {
        (_data, _window) = (data, window);
        Vibration = _rumble;
        Notifications = new DesktopNotifications();
        // The game asks in every frame of a download, so the answer is kept, and the system tells of changes.
        NetworkChange.NetworkAvailabilityChanged += OnNetworkChanged;
    }

    public static string UsualDataFolder => SDL_GetPrefPath("", Application.Name) ?? throw new StartException($"The game needs a folder to save in: {SDL_GetError()}.");
    /// <summary>
    /// The usual file for the device's id. It never lies inside the data folder, so that a player who loses that can still reach the cloud save.
    /// </summary>
    public static string UsualIdFile =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify), $"{Application.Name}.device-id");

    public override bool IsOnline => _isOnline;
    public override int FreeStorage => Megabytes(static d => d.AvailableFreeSpace);
    public override int TotalStorage => Megabytes(static d => d.TotalSize);
    public override string Model => $"{RuntimeInformation.OSArchitecture} desktop";
    public override int Memory => SDL_GetSystemRAM();

    public override string Locale
    {
        get
        {
            using var locales = SDL_GetPreferredLocales();
            if (locales is null or { Count: 0 })
                return base.Locale;
            var (language, country) = (Marshal.PtrToStringUTF8((nint)locales[0].language), Marshal.PtrToStringUTF8((nint)locales[0].country));
            return country is null ? language ?? base.Locale : $"{language}-{country}";
        }
    }

    public override bool Open(Uri address) => SDL_OpenURL(address.AbsoluteUri);

    /// <summary>Called between two frames. It shows due notifications and waiting message boxes, and goes on with a vibration.</summary>
    public void Step(DateTime now)
    {
        _rumble.Step();
        Notifications.ShowDue(now);
        if (Alert.Open is [var alert, ..])
            Ask(alert);
    }

    public void Dispose()
    {
        NetworkChange.NetworkAvailabilityChanged -= OnNetworkChanged;
        Notifications.RemoveShown();
        _rumble.Dispose();
    }

    private void OnNetworkChanged(object? sender, NetworkAvailabilityEventArgs e) => _isOnline = e.IsAvailable;

    private int Megabytes(Func<DriveInfo, long> size)
    {
        try
        {
            return (int)Math.Min(int.MaxValue, size(new(_data)) >> 20);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return -1;
        }
    }

    // The message box halts the game until the player has chosen.
    private void Ask(Alert alert)
    {
        var texts = alert.Buttons.Select(b => b.Text).Prepend(alert.Message).Prepend(alert.Title)
            .Select(t => GCHandle.Alloc(Encoding.UTF8.GetBytes(t + '\0'), GCHandleType.Pinned)).ToArray();
        var buttons = new SDL_MessageBoxButtonData[alert.Buttons.Count];
        for (var i = 0; i < buttons.Length; i++)
            buttons[i] = new()
            {
                buttonID = i,
                text = (byte*)texts[i + 2].AddrOfPinnedObject(),
                flags = alert.Buttons[i].Style switch
                {
                    AlertStyle.Positive => SDL_MessageBoxButtonFlags.SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT,
                    AlertStyle.Negative => SDL_MessageBoxButtonFlags.SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT,
                    _ => 0,
                },
            };
        var chosen = Alert.Dismissed;
        fixed (SDL_MessageBoxButtonData* first = buttons)
        {
            var box = new SDL_MessageBoxData
            {
                window = _window.Handle,
                title = (byte*)texts[0].AddrOfPinnedObject(),
                message = (byte*)texts[1].AddrOfPinnedObject(),
                numbuttons = buttons.Length,
                buttons = first,
            };
            if (!SDL_ShowMessageBox(&box, &chosen))
                Log.Error($"The system shows no message box for \"{alert.Title}\": {SDL_GetError()}");
        }
        foreach (var text in texts)
            text.Free();
        alert.Choose(chosen);
    }
}
