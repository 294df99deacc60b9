/*
 * Checks for a pool of each listed type that it can be loaded, filled from a text and made to lend
 * an object by key, whether its keys are strings or enum values.
 */
using Lumora.Merge;
using Lumora.Shop;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class PoolsTests : GameTest
{
    [Test]
    public void EveryAreaHasAPoolThatLendsWhatItsFileLists()
    {
        Lend<ChatPool, string>("Answer");
        Lend<GridBoxesLockPool, string>("Lock");
        Lend<MergePool, string>("Token");
        Lend<MergeVFXPool, MergeVFX>(MergeVFX.UpgradeHint);
        Lend<MessengerPool, string>("Row");
        Lend<ShopPool, string>("Slot");
        Lend<TutorialPool, TutorialElement>(TutorialElement.TutorialHandView);
        Lend<UIPool, string>("Reward");
        Lend<VFX, string>("Dust");
        Assert.That(Run.Errors, Is.Empty);
    }

    private static void Lend<TPool, TKey>(TKey key) where TPool : PoolConfigAsset, IPool<TKey>
    {
        var pool = Resources.Load<TPool>($"ObjectPool/{typeof(TPool).Name}")!;
        // Replaces the pool's list with one known entry; InitPool must come after it to build from
        // that entry.
        Json.Overwrite(pool, $$"""{ "Items": [{ "Key": "{{key}}", "SceneObject": "Toolkit/PageDot" }] }""");
        pool.InitPool();
        var thing = pool.Get<Element>(key);
        pool.Release(thing);
        // Getting the very object that was released proves that it is reused and not created anew.
        Assert.That(pool.Get<Element>(key), Is.Not.Null.And.SameAs(thing), typeof(TPool).Name);
    }
}
