using System.Globalization;
using System.Text.Json;

namespace Lumora.Playthrough;

/// <summary>The process that gets killed. It plays on and on, and prints before and after each action what the player owns, and in each frame which
/// <see cref="Occasion"/> is on. With a <see cref="Deal"/> it seeks that one, waits for a line of input before making it, and ends with it.</summary>
public sealed class Victim(int seed, Diary diary)
{
    public const string Command = "victim";
    /// <summary>The lines that tell how the deal stands: the next action makes it, all that comes of it is over, or it is not available.</summary>
    public const string Ready = "ready", Done = "done", NoDeal = "no deal";

    /// <summary>The name of one of <see cref="Playthrough.Deal.All"/>, or null.</summary>
    public string? Deal { get; init; }
    public (string Address, string Key)? Server { get; init; }

    public static bool IsThisProcess => Environment.GetCommandLineArgs() is [_, Command, ..];

    public string Run(string folder, DateTime now)
    {
        using var handset = new Handset(seed) { Folder = folder, Now = now, FrameLength = 0.1, ExpectedErrors = [.. Damage.Errors, .. Handset.FullDiskErrors], Server = Server };
        var she = new SensiblePlayer(seed, diary) { PutsOffImpossibleOrders = true };
        she.Acting += static isActing =>
        {
            // What is held back does not belong to the player yet, and what the player has launched is still in the air.
            if (!Data.BaseDataManager.RestrictSave)
                Report(isActing || SensiblePlayer.IsHeldUp);
        };
        handset.Launch();
        handset.Play(async () =>
        {
            await (Deal is null ? SensiblePlayer.Look() : SensiblePlayer.LookAround());
            Report(false);
            if (Playthrough.Deal.All.FirstOrDefault(deal => deal.Name == Deal) is { } wanted)
            {
                await Make(she, wanted, handset);
                return;
            }
            NameOccasions(she).Forget();
            FillDisk(handset).Forget();
            // A game that nobody kills must not play for ever.
            while (Clock.RealTime < 3600)
            {
                await she.PlayUntil(() => she.IsOutOfEnergy || Clock.RealTime >= 3600);
                Player.SetDate(Clock.UtcNow.AddHours(4));
            }
        });
        throw new Finding(Deal is null ? "The game has run for an hour without being killed" : "Nobody has killed the game after its deal");
    }

    private static void Report(bool isActing) => Console.WriteLine(JsonSerializer.Serialize(Belongings.Read(isActing)));

    private static async Task NameOccasions(SensiblePlayer she)
    {
        for (; ; await Wait.NextFrame(Game.Running))
        {
            var occasion = Occasion.Of(she);
            Console.WriteLine(occasion?.Name);
            // At full speed the occasion would be over before the kill arrives.
            if (occasion is not null)
                Thread.Sleep(2);
        }
    }

    /// <summary>Fills the disk for as many frames as a line of input says, at any moment.</summary>
    private static async Task FillDisk(Handset handset)
    {
        while (await Task.Run(Console.ReadLine) is { } frames)
            handset.FillDisk(int.Parse(frames, CultureInfo.InvariantCulture));
    }

    private static async Task Make(SensiblePlayer she, Deal deal, Handset handset)
    {
        var isReady = false;
        var isMade = await deal.Make(she, () =>
        {
            if (isReady)
                return;
            isReady = true;
            Report(true);
            Console.WriteLine(Ready);
            if (int.TryParse(Console.ReadLine(), out var framesWithoutRoom))
                handset.FillDisk(framesWithoutRoom);
            NameFrames().Forget();
        });
        Console.WriteLine(isMade || isReady ? Done : NoDeal);
        Console.ReadLine();
    }

    private static async Task NameFrames()
    {
        for (; ; await Wait.NextFrame(Game.Running))
        {
            Console.WriteLine();
            Thread.Sleep(1);
        }
    }
}
