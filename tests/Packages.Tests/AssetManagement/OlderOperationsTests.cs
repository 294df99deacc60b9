/*
 * Exercises the obsolete loading and instance operations of the static Assets class. Each test
 * sets how the content source behaves, runs an operation to its end in the simulated game and then
 * reads the handle tables that Assets keeps. Those tables are shared state, so an unload is judged
 * by which addresses remain in them.
 */
using Engine;
using Trying;
using Velmoran.AssetManagement;

namespace Velmoran.Tests;

#pragma warning disable CS0618 // The older operations are what is tested here.

public class OlderOperationsTests : ContentTests
{
    private static readonly AssetReference Kitchen = new(TrialContent.Kitchen), Stool = new(TrialContent.Stool);

    private static IEnumerable<string> Loaded => Assets.LoadedHandles.Keys.Select(l => l.PrimaryKey);

    [Test]
    public void ASecondLoadWaitsForTheFirstAndBeginsAFailedOneAnew()
    {
        Source.Trouble = SourceTrouble.Failing;
        // One load goes by reference and the other by plain address, so both forms must meet the
        // same failure.
        var (first, second) = (Assets.LoadAssetAsync(Kitchen), Assets.LoadAssetAsync(TrialContent.Kitchen));
        Assert.That(new[] { Failure(first), Failure(second) }, Is.All.TypeOf<DownloadException>());
        // A failed load leaves no template behind, and creating from an asset that isn't loaded
        // throws.
        Assert.That(() => Assets.CreateAsset<Lamp>(Kitchen), Throws.TypeOf<NotImplementedException>());

        Source.Trouble = SourceTrouble.None;
        Game.Play(() => Assets.LoadAssetAsync(Kitchen));
        Assert.That(Assets.CreateAsset<Lamp>(Kitchen), Is.Not.Null);
        Assert.That(Assets.AsyncOperationHandles.Contains(Assets.LoadedHandles.Keys.Single()), Is.False, "the books are apart");
    }

    [Test]
    public void TheLastInstanceTakesItsTemplateAlongUnlessThatIsRestricted([Values] bool isRestricted)
    {
        Game.Play(() => Assets.LoadAssetAsync(TrialContent.Kitchen));
        if (isRestricted)
            Assets.RestrictAssetUnload(TrialContent.Kitchen);
        var creator = new AssetCreator<Lamp>(Kitchen);
        // One instance comes through the creator and one straight from Assets, yet both count as
        // users of the same template.
        var (first, second) = (Result(creator.CreateAssetAsync())!, Assets.CreateAsset<Lamp>(TrialContent.Kitchen)!);

        creator.UnloadAsset();
        // The local variable is never reassigned, so it equals null only because the type's
        // equality treats a destroyed instance as null. The template stays, since the second
        // instance still uses it.
        Assert.That((first == null, Loaded.Count()), Is.EqualTo((true, 1)));
        // Unloading ends the creator itself: a later request comes back cancelled.
        Assert.That(creator.CreateAssetAsync().IsCanceled);
        Assets.UnloadAsset(second, TrialContent.Kitchen);
        Assert.That(Loaded.Any(), Is.EqualTo(isRestricted));

        Assets.RemoveUnloadAssetRestriction(TrialContent.Kitchen);
        // In the unrestricted case the template has already gone, so both calls must also bear an
        // address that isn't loaded.
        Assets.UnloadAsset(TrialContent.Kitchen);
        Assert.That(Loaded, Is.Empty);
    }

    [Test]
    public void ATieredAddressGoesByItsLabel()
    {
        Json.Overwrite(AssetManagementConfig.Instance, $$"""{ "_useAssetTiering": true, "_tieredAssetAddresses": ["{{TrialContent.Kitchen}}"] }""");
        AssetManagementConfig.CurrentTierLabel = "Preview";
        var lamp = Result(Assets.CreateAssetAsync<Lamp>(TrialContent.Kitchen))!;
        Assert.That(Assets.HandlesWithLabel[TrialContent.Kitchen].Keys, Is.EqualTo(["Preview"]));

        Assets.UnloadAsset(lamp, TrialContent.Kitchen);
        // Dropping the last label also drops the address entry, hence 0 and not an empty inner
        // table.
        Assert.That((lamp == null, Assets.HandlesWithLabel.Count), Is.EqualTo((true, 0)));
    }

    [Test]
    public void WhatTheNextViewNeedsTooStaysLoaded()
    {
        var closing = new Needs([Kitchen, Stool]);
        Game.Play(() => Assets.LoadAssetDependenciesAsync(closing));
        // Stool is in both lists and stays; Kitchen is needed by the closing view alone and goes.
        Assets.UnloadViewDependencies(closing, new Needs([Stool]));
        Assert.That(Loaded, Is.EqualTo([TrialContent.Stool]));
    }

    private sealed record Needs(IReadOnlyList<AssetReference> StaticContentReferences) : IStaticContentDependenciesOwner;
}
