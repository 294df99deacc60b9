/*
 * Exercises downloads that start when trigger conditions are met, for remote popups and for token
 * pictures. ShowAPage builds a small running game with both popups registered and both downloaders
 * listening; each test then loads a trigger configuration, meets its conditions with Rise or
 * completed orders, and reads the background queue through Queued. The queue empties only when a
 * test starts the background download, so the tests that leave it alone can inspect it at rest.
 * NotedSource stands between the game and its content and can be switched offline and back while a
 * download is waiting.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Scenes;
using Velmoran.AssetManagement;
using static Lumora.Tests.TriggerEntries;

namespace Lumora.Tests;

/// <summary>Tests the download of two remote popups, of which the note is required and the gift is not.</summary>
public class DownloadTriggerTests : FeatureTest
{
    private const string Note = "Trials/RemoteNote/NotePopup", Gift = "Trials/RemoteGift/GiftPopup";

    /// <summary>
    /// Made on first use by Options and set to null in RemoveContent, so that each test gets
    /// content of its own although the tests may share one instance of this class.
    /// </summary>
    private TrialContent? _content;

    protected override GameOptions Options => (_content ??= new()).Options();

    private static BackgroundContentDownloader Background => Assets.DownloadManager.BackgroundContentDownloader;
    private static IEnumerable<string> Queued => Background.Locations.Select(static location => location.PrimaryKey);

    [SetUp]
    public void ShowAPage()
    {
        Heard.Clear();
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        ShellScene.Prepare();
        // Each popup needs an entry in ConfigsMap before it can be opened: the new entry is filled
        // from JSON with the address of its content and the name of its view type.
        foreach (var (view, address) in new[] { (typeof(NotePopup), Note), (typeof(GiftPopup), Gift) })
            Json.Overwrite(ViewConfig.ConfigsMap[view] = new(), $$"""
                { "_assetReference": "{{address}}", "_openAbilityBehaviour": { "$type": "AddressableViewOpenAbilityBehaviour", "_viewTypeName": "{{view.Name}}" } }
                """);
        Run.Play(() => Assets.InitializeAsync(true));
        Run.Play(() => Page.OpenAsync<BoardPage>());
        new AddressableViewsContentDownloader().Init();
        new TokenSpritesContentDownloader().Init();
    }

    [TearDown]
    public void RemoveContent()
    {
        // The game is stopped before its content is disposed of, so that nothing still running
        // reads from it.
        Run.Dispose();
        _content!.Dispose();
        _content = null;
    }

    [Test]
    public void ViewsAreFetchedWhenTheirConditionsAreMetARequiredOneAtOnce() => Run.Play(async () =>
    {
        UseViews(Level2);
        Assert.That(Queued, Is.Empty);
        Rise(2);
        Assert.That(Queued, Is.EqualTo([Gift]));
        await Wait.Until(static () => Assets.DownloadManager.IsDownloaded(Note).Result, Game.Running);
        Assert.That(Run.Errors, Is.Empty);
    });

    [Test]
    public void AViewThatIsNotRequiredIsRefusedUntilTheBackgroundHasFetchedIt() => Run.Play(async () =>
    {
        UseViews("");
        var source = NotedSource.Install(SourceTrouble.Offline);
        Background.Download().Forget();
        var refusals = 0;
        for (var tap = 0; tap < 2; tap++)
        {
            PopupManager.Open<GiftPopup>(new() { Rejected = () => refusals++ }, false);
            await Wait.Seconds(1, Game.Running);
        }
        Assert.That((refusals, Queued.Single()), Is.EqualTo((2, Gift)));

        // The download begun above is still waiting and continues by itself once the source works;
        // it isn't started a second time.
        source.Trouble = SourceTrouble.None;
        await Wait.Until(static () => !Queued.Any(), Game.Running);
        PopupManager.Open<GiftPopup>(null, false);
        await new Player().See("A gift");
        Assert.That(Run.Errors, Is.Empty);
    });

    [Test]
    public void ARequiredViewIsFetchedFirstAndThenOpensAlsoAfterARetry() => Run.Play(async () =>
    {
        UseViews("");
        var (source, player) = (NotedSource.Install(SourceTrouble.Offline), new Player());
        PopupManager.Open<NotePopup>(new NoteParam(), false);
        await player.See(nameof(LoadingErrorResolveDialog), 60);
        await Wait.Seconds(1, Game.Running);
        source.Trouble = SourceTrouble.None;
        await player.Tap("Retry");
        await player.See("A note");
    }, limit: 120);

    [Test]
    public void ARemoteChainIsAnnouncedOnceARunAndAFaultyOneStopsNoOther()
    {
        TokenSpritesDownloadTriggersConfig.Instance.FromJson($$"""
            { "_triggersData": { "_dictionary": [
              ["Shoes", { "LoadType": "Remote", "TriggersData": [{ "$type": "TasksPresetTriggerData" }] }],
              ["Pie", { "LoadType": "Remote", "TriggersData": [{{AtOnce}}] }],
              ["Toast", { "LoadType": "Remote", "UnlockType": "OneOf", "TriggersData": [{{NextDay}}, {{Level2}}, {{Level5}}] }],
              ["Birds", { "LoadType": "Remote", "TriggersData": [{{Level2}}, {{Level5}}] }],
              ["Clothes", { "LoadType": "Remote", "TriggersData": [{{Level2}}, {{NextLaunch}}] }],
              ["Purse", { "LoadType": "Remote" }],
              ["Toaster", { "TriggersData": [{{AtOnce}}] }]
            ] } }
            """);
        TokenSpritesTriggersManager.DownloadTriggered += type => Heard.Add($"{type}");
        TokenSpritesTriggersManager.Init();
        Assert.That(Run.Errors, Has.One.Items.And.All.Contain("Shoes"));
        Rise(2);
        Assert.That(Heard, Is.EqualTo(["Pie", "Toast"]));
        Rise(5);
        TokenSpritesTriggersManager.Init();
        Assert.That(Heard, Is.EqualTo(["Pie", "Toast", "Birds"]));
    }

    [Test]
    public void TheShippedRemotePicturesComeAfterTheSecondOrder() => Run.Play(async () =>
    {
        TriggerActionsDataManager.Init();
        TokenSpritesTriggersManager.Init();
        var orders = GameService.MainGameContainer.TaskGenerationSystem.DataManager;
        for (var order = 0; order < 2; order++)
        {
            // Checked before the first and before the second completion, which proves that one
            // order is not enough.
            Assert.That(Queued, Is.Empty);
            orders.CompleteTask(orders.GetTasks()[0]);
        }
        // The queue holds one entry for each level of the token.
        Assert.That(Queued.Count(), Is.EqualTo(TokensConfig.GetMaxLevel(TokenType.OutdoorGames)));

        Background.Download().Forget();
        await Wait.Until(static () => !Queued.Any(), Game.Running);
        // With the source offline again, the icon can only come from what was downloaded. The
        // debug icon is ruled out because it would also be non-null.
        NotedSource.Install(SourceTrouble.Offline);
        Assert.That(await TokenHelper.LoadIcon(TokenType.OutdoorGames, 7, Game.Running), Is.Not.Null.And.Not.SameAs(await TokenHelper.LoadDebugIcon()));
    });

    /// <summary>
    /// Puts the same conditions on all three popups and starts their triggers; an empty string
    /// gives an empty list. KitchenPopup has no remote load type, so it must never show up in
    /// Queued. The configuration has to be replaced before Init, which works from it.
    /// </summary>
    private static void UseViews(string conditions)
    {
        AddressableViewsTriggersConfig.Instance.FromJson($$"""
            { "_triggersData": { "_dictionary": [
              ["NotePopup", { "LoadType": "Remote", "Required": true, "AssetAddress": "{{Note}}", "TriggersData": [{{conditions}}] }],
              ["GiftPopup", { "LoadType": "Remote", "AssetAddress": "{{Gift}}", "TriggersData": [{{conditions}}] }],
              ["KitchenPopup", { "AssetAddress": "{{TrialContent.Kitchen}}", "TriggersData": [{{conditions}}] }]
            ] } }
            """);
        AddressableViewsTriggersManager.Init();
    }
}
