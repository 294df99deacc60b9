/*
 * Plays the game from a saved house through its pages, outfits, rooms and stories, and prints
 * where time and memory go. Run warms the game up and hands it to Go, which names a Leg for each
 * stretch of the way. Leg lets TimedGame play the stretch, splits its frames into visible and
 * covered ones, prints a line and adds the measures to the lists that Go turns into tables at the
 * end. The legs share one game and depend on their order: a page visit ends on the main page,
 * where the next one begins.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Playthrough;
using Lumora.Story;
using Velmoran.UI;

namespace Lumora.Benchmarks;

/// <summary>Measures one launch through all pages, rooms, outfits and stories: long frames that can be seen, curtains, and what stays in
/// memory.</summary>
internal sealed class Travel(TimedGame game)
{
    /// <summary>
    /// Milliseconds, except for the last, which is in megabytes. FullFrame has no table of its own:
    /// with LongFrame it decides which frames Leg lists one by one.
    /// </summary>
    private const double LongFrame = 33, FullFrame = 16, LongCurtain = 1000, MostMemory = 500;

    /// <summary>The times of the visible frames. Whole frames would take a tenth of the memory that is measured in the end.</summary>
    private readonly List<float> _seen = [], _working = [];
    /// <summary>
    /// Curtains get one entry for each unbroken run of covered frames, memory one for each leg.
    /// </summary>
    private readonly List<double> _curtains = [], _memory = [];

    private SensiblePlayer She => game.She;

    /// <param name="stories">The ids of the only stories to play, or none for the whole way.</param>
    public static void Run(int width, string[] stories)
    {
        using var game = new TimedGame(seed: 1, static folder => SavedHouse.Write(folder, current: Room.Rooftop), width);
        game.Play(SensiblePlayer.Look);
        // TimedGame.Play clears its frames when it starts, so neither the first look nor these
        // five seconds reach the figures.
        game.Play(static () => Rest(5));
        new Travel(game).Go(stories);
    }

    private static Task Rest(double seconds) => Wait.RealSeconds(seconds, Game.Running);

    private void Go(string[] stories)
    {
        Console.WriteLine($"{"",-28}{"longest frame, ms",18}{"on a processor",16}{"process, MB",13}{"textures, MB",14}  closed curtains, ms");
        if (stories.Length == 0)
        {
            Leg("Board", Visit<MergePage>);
            Leg("Room page", Visit<RoomPage>);
            Leg("Phone", Visit<PhonePage>);
            Leg("Salon", Visit<SkinsPage>);
            Leg("Outfits", TryOutfits);
            Leg("Down through the house", () => Swipe(RoomManager.RoomConfigs.Reverse()));
            Leg("Up through the house", () => Swipe(RoomManager.RoomConfigs));
        }
        // With ids given, the legs above are skipped and an unknown id simply matches nothing. The
        // way home is played in either case.
        foreach (var story in EpisodeStorage.EpisodeList.Concat(EpisodeStorage.AdditionalStories).Where(story => stories.Length == 0 || stories.Contains(story.Id)))
            Leg(story.Id, () => Play(story));
        Leg("Home again", async () =>
        {
            await Open<MainPage>();
            await Rest(10);
        });

        // Memory is read before the tables, because sorting all frames takes 12 MB.
        var (process, textures) = (Math.Round(ProcessMegabytes()), Math.Round(game.TextureBytes / 1e6));
        // Describes the heap as of the last collection, so it is read before the forced collection
        // below gives it a new answer.
        var heap = Math.Round(GC.GetGCMemoryInfo().TotalCommittedBytes / 1e6);
        Figures.Heading("The whole way");
        Figures.Row("A frame outside a closed curtain, ms", _seen.Select(static time => (double)time), LongFrame);
        Figures.Row("  on a processor", _working.Select(static time => (double)time), LongFrame);
        Figures.Row("A closed curtain, ms", _curtains, LongCurtain);
        Figures.Row("Process and textures at the end, MB", [process + textures], MostMemory);
        Figures.Row("  at the end of each leg", _memory);
        Figures.Row("The process, MB", [process]);
        // What no row names belongs to pictures, sounds and libraries outside the collector's heap.
        if (OperatingSystem.IsLinux())
        {
            Figures.Row("  assemblies and libraries", [SystemsCount("RssFile")]);
            Figures.Row("  compiled code and what is known of types", [SystemsCount("RssShmem")]);
        }
        Figures.Row("  the collector's share", [heap]);
        // The full collection keeps garbage from counting as alive. It comes after the other
        // readings because it could change them.
        Figures.Row("  alive in that", [Math.Round(GC.GetTotalMemory(forceFullCollection: true) / 1e6)]);
        Figures.Row("Textures on the GPU, MB", [textures]);
    }

    private static double ProcessMegabytes()
    {
        using var process = Process.GetCurrentProcess();
        return process.WorkingSet64 / 1e6;
    }

    /// <summary>
    /// From a line such as "RssFile: 250000 kB" the last word but one is the number. It counts
    /// units of 1024 bytes, so 250000 becomes 256 MB. First throws if no line begins with the name.
    /// </summary>
    private static double SystemsCount(string of)
    {
        var line = File.ReadLines("/proc/self/status").First(line => line.StartsWith(of, StringComparison.Ordinal));
        return Math.Round(double.Parse(line.Split(' ', StringSplitOptions.RemoveEmptyEntries)[^2]) * 1024 / 1e6);
    }

    /// <summary>
    /// Needs at least one frame outside a closed curtain, because Max throws on an empty list.
    /// </summary>
    private void Leg(string name, Func<Task> flow)
    {
        game.Play(flow);
        var seen = game.Frames.FindAll(static frame => !frame.IsCovered);
        List<double> curtains = [];
        // Index comes before Where, so that it counts all frames and the check can look at the
        // true neighbour. A covered frame that is the first of the leg, or follows a visible one,
        // opens a new entry.
        foreach (var (index, frame) in game.Frames.Index().Where(static entry => entry.Item.IsCovered))
        {
            if (index == 0 || !game.Frames[index - 1].IsCovered)
                curtains.Add(0);
            // However fast a frame is made, it counts for a sixtieth of a second at least. Covered
            // frames of 5, 40 and 10 ms make a curtain of about 73 ms.
            curtains[^1] += Math.Max(frame.Time, TimedGame.FrameLength.TotalMilliseconds);
        }
        _seen.AddRange(seen.Select(static frame => (float)frame.Time));
        _working.AddRange(seen.Select(static frame => (float)frame.Working));
        _memory.Add(Math.Round(ProcessMegabytes() + game.TextureBytes / 1e6));
        _curtains.AddRange(curtains.Select(static time => Math.Round(time)));
        Console.WriteLine($"{name,-28}{seen.Max(static frame => frame.Time),18:0}{seen.Max(static frame => frame.Working),16:0.0}{ProcessMegabytes(),13:0}{game.TextureBytes / 1e6,14:0}  {string.Join(' ', curtains.Select(static time => $"{time:0}"))}");
        // Either limit is enough: 18 ms of work within 20 ms is listed, and so are 40 ms with 5 of
        // work, but not 30 ms with 10 of work.
        foreach (var frame in seen.Where(static frame => frame.Working > FullFrame || frame.Time > LongFrame))
            Console.WriteLine(frame);
    }

    private async Task Open<T>() where T : BasePage
    {
        She.Diary.Write($"open {typeof(T).Name}");
        // The board is reached by the main page's own button, so the main page has to be in front
        // by then.
        if (typeof(T) == typeof(MergePage))
            await She.Follow(BasePage.GetPage<MainPage>()!.PlayButton);
        else
            await Page.OpenAsync<T>();
        await She.PlayUntil(static () => SensiblePlayer.Facing is T);
        await Rest(2);
    }

    private async Task Visit<T>() where T : BasePage
    {
        await Open<T>();
        await Open<MainPage>();
    }

    private async Task TryOutfits()
    {
        await Open<SkinsPage>();
        var list = BasePage.GetPage<SkinsPage>()!.Panel.ListView;
        // ToList fixes the slots before the first tap, so a change to the list on the way cannot
        // break the loop.
        foreach (var slot in list.Placeholders.ToList())
        {
            await She.ScrollTo(slot, list);
            She.Diary.Write($"try {slot.Data.Skin}");
            await She.Tap(slot);
            await Rest(1.5);
            // A locked look opens a popup that explains it.
            await She.PlayUntil(static () => SensiblePlayer.Facing is SkinsPage);
        }
        await Open<MainPage>();
    }

    private async Task Swipe(IEnumerable<RoomConfig> rooms)
    {
        // Where runs lazily: each room is compared with the current one only when the loop gets to
        // it, after the moves before it.
        foreach (var room in rooms.Select(static config => config.Room).Where(static room => room != HouseManager.CurrentRoom))
        {
            She.Diary.Write($"to {room}");
            await HouseManager.DoMoveTo(room, 0, withGirl: true);
            await Rest(1);
            She.Diary.Write($"swipe through {room}");
            // The finger moves from right to left at one height: on a screen 1080 wide, from x =
            // 864 to 216.
            await She.Hand.Drag(0.2, new Vector2(0.8f * Screen.Width, 0.6f * Screen.Height), new Vector2(0.2f * Screen.Width, 0.6f * Screen.Height));
            await SensiblePlayer.Await($"{room} does not move", static () => HouseManager.CurrentStickIndex == 1);
            await Rest(2);
        }
    }

    private async Task Play(EpisodeConfig story)
    {
        She.Diary.Write($"run {story.Id}");
        StoryManager.RunStory(story, -1);
        // Without this wait, the condition for the end could hold before the story has opened
        // anything.
        await SensiblePlayer.Await($"{story.Id} does not begin", static () => StoryManager.IsRunning && SensiblePlayer.Facing is not (null or MainPage or PhonePage));
        // The pattern takes in both pages, so the story must be gone whichever of the two is in
        // front.
        await She.PlayUntil(static () => StoryManager.Story == null && SensiblePlayer.Facing is PhonePage or MainPage);
        await Rest(2);
    }
}
