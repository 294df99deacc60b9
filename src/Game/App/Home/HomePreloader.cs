using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora;

/// <summary>What house, phone, salon and stories would do for the first time, and the start has no time for.</summary>
public static class HomePreloader
{
    private const string TemplateEnding = ".template.json";
    /// <summary>The main page has come to rest by then, and the board's turn is over.</summary>
    private const float Pause = 2;

    private static readonly string[] Folders = ["House", "Phone", "Meta/Missions", "Meta/LevelUp"];

    /// <summary>A slice a frame, and only while the main page is open: on the board no frame has time to spare.</summary>
    public static async Task WarmUp()
    {
        await Wait.Seconds(Pause, Game.Running);
        CodeWarmer.Prepare<RoomPage>();
        CodeWarmer.Prepare<PhonePage>();
        CodeWarmer.Prepare<SkinsPage>();
        do
            await NextSlice();
        while (Recycler.Instance.ReadOneOfLater());

        foreach (var name in Folders.SelectMany(Resources.List).Where(static name => name.EndsWith(TemplateEnding)))
        {
            await NextSlice();
            Resources.Load<SceneObject>(name[..^TemplateEnding.Length]);
        }
        foreach (var page in (Type[])[typeof(RoomPage), typeof(PhonePage)])
        {
            await NextSlice();
            Resources.Load<SceneObject>(BasePage.TypePath[page]);
        }
        await NextSlice();
        Sprite.Prepare(Resources.List("House/Progress").Where(static name => name.EndsWith(".svg")).Select(static name => name[..^4]));
        foreach (var person in PersonManager.PersonDatas)
            person.Avatar?.Prepare();
        await NextSlice();
        _ = UIPool.Instance;
        await NextSlice();
        _ = MessengerPool.Instance;
        await ReadNextEpisode();
        await ShopPreloader.WarmUp(NextSlice);
    }

    /// <summary>What its card on the phone shows.</summary>
    private static async Task ReadNextEpisode()
    {
        if (EpisodeStorage.EpisodeList.FirstOrDefault(static story => story is { IsEpisode: true, IsFinishedOnce: false }) is not { } episode)
            return;
        await SplashSpritesStorage.ReadAhead(episode.SplashId, NextSlice);
        await Sprite.ReadAhead(episode.BannerReference.Id, NextSlice);
    }

    private static async Task NextSlice()
    {
        await Wait.NextFrame(Game.Running);
        if (!BasePage.IsOpened<MainPage>())
            await Wait.Until(BasePage.IsOpened<MainPage>, Game.Running);
    }
}
