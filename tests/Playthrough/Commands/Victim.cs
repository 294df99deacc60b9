using System.Text.Json;

namespace Lumora.Playthrough;

/// <summary>The process that gets killed. It plays on and on, and says before and after each action what the player owns, and in each frame which <see cref="Occasion"/> is on.</summary>
public sealed class Victim(int seed, Diary diary)
{
    public const string Command = "victim";

    public static bool IsThisProcess => Environment.GetCommandLineArgs() is [_, Command, ..];

    public string Run(string folder, DateTime now)
    {
        using var handset = new Handset(seed) { Folder = folder, Now = now, FrameLength = 1 / 15.0, ExpectedError = "is damaged and now called" };
        var she = new SensiblePlayer(seed, diary) { PutsOffImpossibleOrders = true };
        she.Acting += static isActing =>
        {
            // What is held back is not hers yet.
            if (!Data.BaseDataManager.RestrictSave)
                Report(isActing);
        };
        handset.Launch();
        handset.Play(async () =>
        {
            await SensiblePlayer.Look();
            Report(false);
            NameOccasions(she).Forget();
            // A game that nobody kills must not play for ever.
            while (Clock.RealTime < 3600)
            {
                await she.PlayUntil(() => she.IsOutOfEnergy || Clock.RealTime >= 3600);
                Player.SetDate(Clock.UtcNow.AddHours(4));
            }
        });
        throw new Finding("She has played for an hour without being killed");
    }

    private static void Report(bool isActing) => Console.WriteLine(JsonSerializer.Serialize(Belongings.Read(isActing)));

    private static async Task NameOccasions(SensiblePlayer she)
    {
        for (; ; await Wait.NextFrame(Game.Running))
        {
            var occasion = Occasion.Of(she);
            Console.WriteLine(occasion?.Name);
            // At full speed it would be over before the kill arrives.
            if (occasion is not null)
                Thread.Sleep(2);
        }
    }
}
