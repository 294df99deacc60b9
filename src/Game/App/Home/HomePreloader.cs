using Lumora.Heroine;
using Lumora.House;
using Lumora.Story;

namespace Lumora;

/// <summary>What house, phone, salon and stories would do for the first time, and the start has no time for.</summary>
public static class HomePreloader
{
    /// <summary>The main page has come to rest by then, and the board's turn is over.</summary>
    private const float Pause = 2;

    public static async Task WarmUp()
    {
        await Wait.Seconds(Pause, Game.Running);
        CodeWarmer.Prepare<RoomPage>();
        CodeWarmer.Prepare<PhonePage>();
        CodeWarmer.Prepare<SkinsPage>();
        foreach (var person in PersonManager.PersonDatas)
            person.Avatar?.Prepare();
        await Resources.Prepare(Game.Running, "House/Progress");
        while (Recycler.Instance.ReadOneOfLater())
            await Wait.NextFrame(Game.Running);
    }
}
