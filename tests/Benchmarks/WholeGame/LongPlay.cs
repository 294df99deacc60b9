using System.Diagnostics;
using Engine;
using Lumora.Playthrough;

namespace Lumora.Benchmarks;

/// <summary>Plays for ten hours in one launch, to find what only grows.</summary>
internal static class LongPlay
{
    public static void Run()
    {
        // Without a folder, the reports that belong into a file would pile up in memory.
        using var folder = new ScratchFolder();
        using var handset = new Handset(seed: 1) { Folder = folder.Path, Gpu = new RecordingGpu(), FrameLength = 0.1 };
        var she = new SensiblePlayer();
        handset.Launch();
        LetOtherThreadsKeepUp().Forget();
        Console.WriteLine($"{"hour",4}{"merges",8}{"heap, MB",10}{"process, MB",13}{"objects",9}{"textures",10}{"took, s",10}{"working, s",12}");
        for (var hour = 1; hour <= 10; hour++)
        {
            var (start, working) = (Stopwatch.GetTimestamp(), ThreadTime.Milliseconds);
            handset.Play(() => she.PlayUntil(() =>
            {
                // Waiting for energy would take most of the time and test nothing, so the clock skips it.
                if (she.IsOutOfEnergy)
                    Player.SetDate(Clock.UtcNow.AddHours(4));
                return Clock.RealTime >= hour * 3600;
            }));
            var times = $"{Stopwatch.GetElapsedTime(start).TotalSeconds,10:0.0}{(ThreadTime.Milliseconds - working) / 1e3,12:0.0}";
            var heap = GC.GetTotalMemory(forceFullCollection: true);
            using var process = Process.GetCurrentProcess();
            var objects = Scene.All.SelectMany(static scene => scene.Roots).Sum(Count);
            Console.WriteLine($"{hour,4}{she.Diary.CountOf(Deeds.Merge),8}{heap / 1e6,10:0.0}{process.WorkingSet64 / 1e6,13:0}{objects,9}{((RecordingGpu)handset.Gpu).Textures.Count,10}{times}");
        }
    }

    // Curtains and rooms wait for pictures, which other threads draw in real time. The player's patience, in game time, would end before that.
    private static async Task LetOtherThreadsKeepUp()
    {
        while (true)
        {
            await Wait.RealSeconds(5, Game.Running);
            SpinWait.SpinUntil(static () => !TimedGame.AreOtherThreadsBusy(), TimeSpan.FromSeconds(5));
        }
    }

    private static int Count(SceneObject thing) => 1 + thing.Children.Sum(Count);
}
