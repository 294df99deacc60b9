using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine.Desktop.OpenGl;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Runs the game in a window, until that is closed, the game asks to quit, or the requested frames are over.</summary>
public sealed unsafe class DesktopHost : IDisposable
{
    private readonly StartOptions _start;
    private readonly DataLock _lock;
    private readonly Window _window;
    private readonly GlGpu _gpu;
    private readonly DesktopDevice _device;
    private readonly Speakers? _speakers;
    private readonly WindowEvents _events;
    private readonly PosixSignalRegistration[] _signals;
    private long _frameStart = Stopwatch.GetTimestamp();
    private volatile bool _isEndAsked;
    private bool _isTyping, _maySleep = true;

    public DesktopHost(GameOptions options, StartOptions start, LaunchPicture? launch = null)
    {
        _start = start;
        var data = start.Data ?? options.DataFolder ?? DesktopDevice.UsualDataFolder;
        _lock = new(data);
        bool isLaunchShown;
        try
        {
            _window = new(Application.Name, start.Size);
            _gpu = new(static name => SDL_GL_GetProcAddress(name));
            // The launch picture belongs to the usual first scene, and a screenshot wants frames that are drawn.
            isLaunchShown = start is { Scene: null, Screenshot: null } && launch is not null && launch.Show(_window, _gpu);
        }
        catch
        {
            _window?.Dispose();
            _lock.Dispose();
            throw;
        }
        _device = new(data, _window);
        _speakers = Speakers.Open();
        if (start is { Server: { } server, ServerKey: { } key })
            options = options with { Server = (server, key) };
        if ((start.Data ?? options.DataFolder) is null)
            options = options with { DeviceIdFile = DesktopDevice.UsualIdFile };
        Game = new(options with { DataFolder = data, FirstScene = start.Scene ?? options.FirstScene, Device = _device, Gpu = _gpu, Speakers = _speakers });
        Painter.Current.IsBehindLaunchPicture = isLaunchShown;
        Log.Written += Write;
        _events = new(_window, Game.Application);
        _window.UpdateScreen();
        Screen.DeveloperInset = start.Inset;
        Input.FeedMousePresent(SDL_HasMouse());
        // The terminal and the system first ask the program to end. It then quits as usual, so that the last saves still happen.
        _signals = [.. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM }.Select(s => PosixSignalRegistration.Create(s, AskForEnd))];
        try
        {
            if (start.Scene is { } scene && Resources.Load<SceneObject>(scene) == null)
                throw new StartException($"There is no scene {scene} in the game's content.");
            Game.Start();
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public Game Game { get; }

    /// <summary>Opens the window and plays until the game ends. Returns the program's exit code.</summary>
    public static int Run(GameOptions options, string[] words, LaunchPicture? launch = null)
    {
        try
        {
            using var host = new DesktopHost(options, StartOptions.Parse(words), launch);
            while (host.Step())
            {
            }
            return 0;
        }
        catch (StartException e)
        {
            Console.Error.WriteLine(e.Message);
            // On Windows the program has no console that anybody could read.
            if (OperatingSystem.IsWindows())
                SDL_ShowSimpleMessageBox(SDL.SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, Application.Name, e.Message, null);
            return 1;
        }
    }

    /// <summary>Runs one frame. Returns false when it was the last one.</summary>
    public bool Step()
    {
        Game.Application.BeginFrameAt(DateTime.UtcNow);
        _events.Poll();
        if (_isEndAsked)
            Application.Quit();
        _device.Step(Clock.Now);
        FollowGame();

        // A dragged window or a sleeping machine makes one long frame.
        var now = Stopwatch.GetTimestamp();
        var length = Stopwatch.GetElapsedTime(_frameStart, now);
        _frameStart = now;
        Game.Step(length.TotalSeconds);
        if (Clock.Frame >= _start.Frames)
            Application.Quit();
        if (Application.IsQuitAsked && _start.Screenshot is { } file)
            SavePicture(file);
        // Showing the frame may wait for the monitor, so the time is taken before.
        var isEarly = Stopwatch.GetElapsedTime(_frameStart).TotalSeconds < 0.5 / _window.RefreshRate;
        var hasDrawn = Painter.Current.Gpu!.HasDrawn;
        _window.Swap(hasDrawn);
        if (isEarly)
            IdleCollector.Run(isAtRest: !hasDrawn);
        if (!Application.IsQuitAsked)
            WaitForNextFrame();
        return !Application.IsQuitAsked;
    }

    /// <summary>Runs a frame of this length that is neither drawn nor waited for, for a tool that plays faster than a person.</summary>
    public void StepUnseen(double seconds)
    {
        var wasBehind = Painter.Current.IsBehindLaunchPicture;
        Painter.Current.IsBehindLaunchPicture = true;
        Game.Step(seconds);
        Painter.Current.IsBehindLaunchPicture &= wasBehind;
    }

    /// <summary>Writes what the window shows as a PNG.</summary>
    public void SavePicture(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        File.WriteAllBytes(file, Screen.Encode(Painter.Current.Gpu!, Screen.Frame));
    }

    public void Dispose()
    {
        foreach (var signal in _signals)
            signal.Dispose();
        Game.Dispose();
        _speakers?.Dispose();
        _device.Dispose();
        _gpu.Dispose();
        _window.Dispose();
        _lock.Dispose();
    }

    private static void Write(LogEntry entry) => Console.Error.WriteLine(entry.Stack ?? entry.Text);

    private void AskForEnd(PosixSignalContext signal)
    {
        signal.Cancel = true;
        _isEndAsked = true;
    }

    // Switches text input and the screen saver, if the game has asked for it since the last frame.
    private void FollowGame()
    {
        if (_isTyping != OnScreenKeyboard.Current is not null)
        {
            _isTyping = !_isTyping;
            if (_isTyping)
                SDL_StartTextInput(_window.Handle);
            else
                SDL_StopTextInput(_window.Handle);
        }
        if (_maySleep != Screen.MaySleep)
        {
            _maySleep = !_maySleep;
            if (_maySleep)
                SDL_EnableScreenSaver();
            else
                SDL_DisableScreenSaver();
        }
    }

    private void WaitForNextFrame()
    {
        if (Application.IsPaused)
        {
            // Nobody looks at a paused game. It goes on slowly, so that downloads and saves get done, but wakes up with the window.
            _events.Wait(100);
            return;
        }
        // The monitor paces the frames. Where it does not, as on a virtual screen, 60 a second are enough.
        var length = Stopwatch.GetElapsedTime(_frameStart).TotalSeconds;
        if (length < 0.9 / _window.RefreshRate)
            SDL_DelayPrecise((ulong)((1 / 60.0 - length) * 1e9));
    }
}
