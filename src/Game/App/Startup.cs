using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Localization;
using Lumora.Online;
using Lumora.Story;
using Lumora.Tutorials;
using Newtonsoft.Json;

namespace Lumora;

/// <summary>Lists what runs before and after the first scene loads, in order. A new step is added here.</summary>
public static class Startup
{
    /// <summary>Uses the JSON and resource readers once on another thread while the window opens, because their first use is slow.</summary>
    public static void WarmUp()
    {
        JsonConvert.DeserializeObject<string[]>(JsonConvert.SerializeObject(new List<string> { "" }));
        JsonConvert.SerializeObject(PKLanguageLocalization.Parse("""{ "hash": "", "strings": { "": "" } }"""));
        Resources.WarmUp();
    }

    /// <summary>Reads files ahead on other threads. It is called when the logo is on screen, which it would delay otherwise.</summary>
    public static void RunAhead()
    {
        Task.Run(Resources.WarmUpMedia).Forget();
        Task.Run(static () => Resources.ParseAhead(
            "Scenes/", "UI/", "Toolkit/", "Effects/Screen/", "Settings/", "ObjectPool/MergePool.json", "Merge/", "Characters/Nola/Nola.skeleton.json", "House/", "Rooms/Hall/", "Home/")).Forget();
    }

    public static IReadOnlyList<Action> BeforeFirstScene =>
    [
        SerializedDataAOTInitializer.Init<PlayerData>,
        static () => CloudDataManager.SetWriter(BackendManager.QueueRecord),
        static () => BaseDataManager.Written += DataFolderCheck.OnRecordWritten,
        DamagedSaves.Init,
        static () => DataFolder.Remade += BaseDataManager.SaveAll,
        MainThreadHelper.BeforeSceneLoad,
        ServerAddress.TakeOver,
        PellkitApp.Init,
        TextLocalization.RuntimeInitialization,
        DialogueProject.AddLoader,
        Page.Initialization,
        CameraAnchor.Init,
        SeparatedSkinData.AddLoader,
        Staging.AddLoader,
        static () => Sprite.PackApartUntilFreed([RoomBasis.PicturesFolder, .. StorySceneLoader.PictureFolders]),
        static () => Sprite.ExpectCloseUps([.. StorySceneLoader.PictureFolders, "Characters/Nola/Head"]),
        static () => Sprite.ExpectSmallHeads("Characters", "Skins"),
        static () => Sprite.PackApart("Characters", "Characters/Nola/Costumes", "Characters/Persons"),
    ];

    public static IReadOnlyList<Action> AfterFirstScene =>
    [
        SoundResources.AutoInit,
        SoundManager.Init,
        SoundSettings.Init,
        static () => VibrationManager.Init(static () => SettingsDataManager.Vibration),
        Recycler.AfterSceneLoad,
        InputManager.Init,
        static () => PlayerDataManager.CurrencySpent += static _ => DoubleClick.OnPaid(),
        BackManager.Init,
        ListViewBlocker.Init,
        FxManager.Init,
        GlobalEventHandlers.Initialize,
        // Everything that draws needs the screen's size from the first frame on.
        ScreenUtility.Init,
        Version.Init,
        AssetIdTransformFuncChanger.SetInternalIdTransform,
        SoftTutorialManager.Init,
        DebugState.Init,
        DebugMenu.Init,
        FpsMeter.Init,
        HapticMeter.Init,
        AndroidGameUpdateManager.Subscribe,
    ];
}
