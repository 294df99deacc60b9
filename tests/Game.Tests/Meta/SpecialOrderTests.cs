/*
 * Checks that a special order's content is queued when its feature opens during a run, but not
 * when it was open from the start, and that the badge shows once the download is done.
 */
using Lumora.Data;
using Lumora.Meta;
using Velmoran.AssetManagement;
using static Lumora.Meta.SpecialOrderDataManager;

namespace Lumora.Tests;

/// <summary>A remote room stands in for the episode's content.</summary>
public class SpecialOrderTests : FeatureTest
{
    private TrialContent? _content;

    /// <summary>
    /// One content serves repeated reads of Options until the teardown drops it.
    /// </summary>
    protected override GameOptions Options => (_content ??= new()).Options();

    private static BackgroundContentDownloader Background => Assets.DownloadManager.BackgroundContentDownloader;

    [TearDown]
    public void RemoveContent()
    {
        // The run ends first, because it still uses the content.
        Run.Dispose();
        _content!.Dispose();
        _content = null;
    }

    [Test]
    public void TheEpisodeIsFetchedOnlyWhenTheFeatureOpensDuringARun([Values] bool isOpenAtStart) => Run.Play(async () =>
    {
        await Assets.InitializeAsync(true);
        // Both seams ignore the order they are asked about and answer for the kitchen.
        SpecialOrderSeams.IsDownloaded = static _ => Assets.DownloadManager.IsDownloaded(TrialContent.Kitchen);
        SpecialOrderSeams.Add = static _ => Background.Add(TrialContent.Kitchen);
        var announced = 0;
        BadgeDownloaded += () => announced++;
        Begin(Feature(FeatureNames.KittyEventBadge, isOpenAtStart ? AtOnce : Level5));
        SpecialOrderDataManager.Init();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.KittyEventBadge);
        await Wait.Seconds(0.2, Game.Running);
        Assert.That((await ShowBadge(), Background.Locations.Count), Is.EqualTo((false, isOpenAtStart ? 0 : 1)));
        if (isOpenAtStart)
            return;

        // The queue is started by hand, so the badge could be seen missing before.
        Background.Download().Forget();
        await Wait.Until(() => announced > 0, Game.Running);
        Assert.That((await ShowBadge(), announced), Is.EqualTo((true, 1)));
    });
}
