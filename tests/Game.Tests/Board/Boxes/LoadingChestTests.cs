/*
 * Checks that a chest released before its skeleton arrives stays untouched by the late load. The
 * test starts the chest, removes it, then waits until the pictures are drawn and time has passed,
 * so a late animation or timer tick would show.
 */
using Lumora.Merge;

namespace Lumora.Tests;

/// <summary>Tests of chests whose skeleton is still loading. With a GPU, it comes only when its pictures have been drawn.</summary>
public sealed class LoadingChestTests : BoxTest
{
    protected override GameOptions Options => base.Options with { Gpu = new RecordingGpu() };

    [Test]
    public void AChestThatIsGivenBackWhileItsSkeletonLoadsNeitherGetsItNorCountsOn()
    {
        Open("c1");
        var chest = (TokenLootBox)Grid.Spawn(1, 0, TokensConfig.GetConfig(TokenType.LootBox, 1), showAnimation: false)!.Token;
        chest.StartOpening();
        Assume.That(chest.Animation, Is.Null, "the pictures were drawn before anybody waited for them");
        var ticks = 0;
        chest.TimerChanged += _ => ticks++;
        Grid.Remove(chest, release: true);

        // Waiting for this skin makes the final null meaningful, since the pictures are ready by
        // then.
        var figure = Resources.Load<SkeletonData>("AnimatedTokens/LootBox/LootBox1")!.DefaultSkin;
        Assert.That(SpinWait.SpinUntil(() => figure.Drawn(Game.Running).IsCompleted, TimeSpan.FromSeconds(30)));
        Pass(3);
        Assert.That((ticks, chest.Animation, chest.AnimationLoadingCompleted), Is.EqualTo((0, (SkeletonAnimation?)null, false)));
    }
}
