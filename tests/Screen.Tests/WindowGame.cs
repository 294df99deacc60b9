using System.Diagnostics;
using System.Reflection;
using Engine.Desktop;

namespace Lumora.Tests;

/// <summary>Runs the game in a real window, for one test. The test is skipped where there is no display.</summary>
public sealed class WindowGame : IDisposable
{
    private readonly Process? _windowManager;

    /// <param name="isManaged">Whether a window manager is started where the display has none. It takes each click first and hands it on.</param>
    public WindowGame(GameOptions? options = null, StartOptions? start = null, bool isManaged = false, LaunchPicture? launch = null)
    {
        if (OperatingSystem.IsMacOS())
            Assert.Ignore("A Mac gives windows to the first thread only, which belongs to the test runner");
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is null or "" && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null or "")
            Assert.Ignore("There is no display; on a machine without one, run the tests under xvfb-run -a");
        _windowManager = isManaged ? StartWindowManager() : null;
        StaticState.Renew(Assembly.Load("Packages"), Assembly.Load("Game"));
        Host = new(options ?? new GameOptions { Seed = 1 }, (start ?? new StartOptions { Size = (540, 960) }) with { Data = Data }, launch);
    }

    public DesktopHost Host { get; }
    public string Data { get; } = Directory.CreateTempSubdirectory("data").FullName;

    /// <summary>Runs frames until the flow has ended. Fails when that takes longer than the given real time.</summary>
    public void Play(Func<Task> flow, double limit = 30)
    {
        var end = Clock.RealTime + limit;
        var task = flow();
        while (!task.IsCompleted && Clock.RealTime < end)
            Host.Step();
        if (!task.IsCompleted)
            throw new TimeoutException($"The flow did not end within {limit} s");
        task.GetAwaiter().GetResult();
    }

    /// <summary>Runs xdotool, with which the system itself moves the mouse and presses keys.</summary>
    public static async Task Xdotool(params string[] words)
    {
        Process tool;
        try
        {
            tool = Process.Start("xdotool", words);
        }
        catch (System.ComponentModel.Win32Exception)
        {
            Assert.Ignore("xdotool is not installed, which plays the mouse and the keyboard here");
            throw;
        }
        using (tool)
        {
            await tool.WaitForExitAsync(Game.Running);
            Assert.That(tool.ExitCode, Is.Zero, string.Join(' ', words));
        }
    }

    /// <summary>Runs xdotool with the game's window as %1.</summary>
    public static Task InWindow(params string[] words) => Xdotool(["search", "--sync", "--onlyvisible", "--name", $"^{Application.Name}$", .. words]);

    public void Dispose()
    {
        Host.Dispose();
        Directory.Delete(Data, true);
        _windowManager?.Kill();
        _windowManager?.WaitForExit();
        _windowManager?.Dispose();
    }

    private static Process StartWindowManager()
    {
        try
        {
            var manager = Process.Start(new ProcessStartInfo("openbox", ["--sm-disable", "--startup", "echo ready"]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
            // The window manager ends at once where another one runs, and that one will do.
            while (manager.StandardOutput.ReadLine() is not (null or "ready"))
            {
            }
            return manager;
        }
        catch (System.ComponentModel.Win32Exception)
        {
            Assert.Ignore("openbox is not installed, which manages the windows here");
            throw;
        }
    }
}
