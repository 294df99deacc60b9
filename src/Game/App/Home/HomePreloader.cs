using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Meta;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora;

/// <summary>What house, phone, salon and stories would do for the first time, and the start has no time for.</summary>
public static class HomePreloader
{
    private const string TemplateEnding = ".template.json";
    /// <summary>The main page has come to rest by then, and the board's turn is over.</summary>
    private const float Pause = 2;

    private static readonly string[] Folders = ["House", "Phone", "Meta/Missions", "Meta/LevelUp", "Meta/Album"];
    private static readonly HashSet<Type> Invited = [];

    /// <summary>A slice a frame, and only while the main page is open: on the board no frame has time to spare.</summary>
    public static async Task WarmUp()
    {
        await Wait.Seconds(Pause, Game.Running);
        CodeWarmer.Prepare<RoomPage>();
        CodeWarmer.Prepare<PhonePage>();
        CodeWarmer.Prepare<SkinsPage>();
        FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.InGameStore, static () => ShopPreloader.WarmUp().Forget());
        FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.BattlePass, static () => ReadClub().Forget());
        do
            await NextSlice();
        while (Recycler.Instance.ReadOneOfLater());

        await Resources.ReadAhead([BasePage.TypePath[typeof(RoomPage)], BasePage.TypePath[typeof(PhonePage)], "UI/Popup/LevelUpPopup", "UI/Popup/CollectionsPopup", .. Folders.SelectMany(TemplatesIn)], NextSlice);
        Resources.ForgetParsed();
        await NextSlice();
        Sprite.Prepare(Resources.List("House/Progress").Where(static name => name.EndsWith(".svg")).Select(static name => name[..^4]));
        foreach (var person in PersonManager.PersonDatas)
            person.Avatar?.Prepare();
        await NextSlice();
        _ = UIPool.Instance;
        await NextSlice();
        _ = MessengerPool.Instance;
        await ReadNextEpisode();
    }

    /// <summary>For an invitation on the board: its page may be wanted before the main page has had time for it.</summary>
    public static void ReadAhead<T>() where T : BasePage
    {
        if (Game.Current.Options.Gpu is not null && Invited.Add(typeof(T)))
            Resources.ReadAhead([BasePage.TypePath[typeof(T)]], static () => Wait.NextFrame(Game.Running)).Forget();
    }

    private static IEnumerable<string> TemplatesIn(string folder) => Resources.List(folder).Where(static name => name.EndsWith(TemplateEnding)).Select(static name => name[..^TemplateEnding.Length]);

    /// <summary>Its popup has forty cards.</summary>
    private static Task ReadClub() => Resources.ReadAhead([BasePopup.TypePath[typeof(BattlePassPopup)], .. TemplatesIn("Meta/BattlePass")], NextSlice);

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
