using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Meta;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora;

/// <summary>Loads ahead what the house, the phone, the salon and the stories need when they first open, after the game has started.</summary>
public static class HomePreloader
{
    private const string TemplateEnding = ".template.json";
    /// <summary>How long preloading waits after the start of the game, in seconds. By then the main page has come to rest and the board has been
    /// prepared.</summary>
    private const float Pause = 2;

    private static readonly string[] Folders = ["House", "Phone", "Meta/Missions", "Meta/LevelUp", "Meta/Album"];
    private static readonly HashSet<Type> Invited = [];

    /// <summary>Loads the templates and pictures of other screens, a little in each frame. It works only while the main page is open, because the
    /// board has no time to spare in its frames.</summary>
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

    /// <summary>Loads a page's template ahead. The board calls it when it invites the player to a page that may not have been loaded yet.</summary>
    public static void ReadAhead<T>() where T : BasePage
    {
        if (Game.Current.Options.Gpu is not null && Invited.Add(typeof(T)))
            Resources.ReadAhead([BasePage.TypePath[typeof(T)]], static () => Wait.NextFrame(Game.Running)).Forget();
    }

    private static IEnumerable<string> TemplatesIn(string folder) => Resources.List(folder).Where(static name => name.EndsWith(TemplateEnding)).Select(static name => name[..^TemplateEnding.Length]);

    /// <summary>Loads the Lantern Club's popup, whose forty cards take long.</summary>
    private static Task ReadClub() => Resources.ReadAhead([BasePopup.TypePath[typeof(BattlePassPopup)], .. TemplatesIn("Meta/BattlePass")], NextSlice);

    /// <summary>Loads the pictures that the next episode's card on the phone shows.</summary>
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
