/*
 * Shows tokens on an open board and checks which clip their skeleton plays, when it changes, and
 * what is seen if there is no skeleton. The content is packed once for all tests here, while the
 * board and the effects are set up again before each. Show brings a view through the steps of its
 * life, and Clip reads what it plays after some seconds.
 */
using Lumora.Merge;

namespace Lumora.Tests;

/// <summary>Tests of tokens with a skeleton. The chain "Empty", which the game never shows, has one here, and the pies have none.</summary>
public class AnimatedTokenTests : BoardTest
{
    // The content is packed, because templates are found through the catalogue of addresses.
    private TrialContent _content = null!;

    /// <summary>
    /// Reads the packed content, so Pack must have run before the options are asked for.
    /// </summary>
    protected override GameOptions Options => _content.Options() with { DataFolder = null };

    [OneTimeSetUp]
    public void Pack() => _content = new();

    [OneTimeTearDown]
    public void Discard() => _content.Dispose();

    /// <summary>
    /// Passing a used view initialises the same object again for another token, so leftovers of the
    /// first one would show.
    /// </summary>
    private AnimatedToken Show(TokenType type, int level, AnimatedToken? used = null)
    {
        var view = used ?? Resources.Load<SceneObject>("Merge/Tokens/AnimatedToken")!.Copy().Get<AnimatedToken>()!;
        view.OnReceived();
        view.Init(new() { Type = type, Level = level }, Board);
        Run.Step();
        return view;
    }

    /// <summary>
    /// Null means that no clip is playing. A view without a skeleton makes this throw.
    /// </summary>
    private static string? Clip(AnimatedToken view) => view.Animation!.State.GetCurrent(0)?.Clip.Name;

    [SetUp]
    public void OpenWithTheBellsEffect()
    {
        Json.Overwrite(VFX.Instance, """{ "Items": [{ "Key": "Ding1", "SceneObject": "Effects/Board/MergeSparkleVfx" }] }""");
        // The pool is filled from the list, so the list has to be replaced first.
        VFX.Instance.InitPool();
        Open(".");
    }

    [Test]
    public void IdleAndActionTakeTurnsAndEventsPlayTheEffectOfTheLevel()
    {
        var view = Show(TokenType.Empty, 1);
        Assert.That((Clip(view), view.Icon.Object.Active), Is.EqualTo(("EmptyIdle1", false)));
        Pass(4.4);
        Assert.That((Clip(view), Scene.FindAll<BasePoolableVfxView>().Count()), Is.EqualTo(("EmptyAction1", 1)));
        Pass(3);
        Assert.That(Clip(view), Is.EqualTo("EmptyIdle1"));

        view.ForceStopVFX();
        // Eight seconds are well beyond the 4.4 after which the action came before, so a stop that
        // only delayed it would be noticed.
        Pass(8);
        Assert.That(Clip(view), Is.Null);
        view.RestartVfx();
        Pass(4.1);
        Assert.That(Clip(view), Is.EqualTo("EmptyAction1"));
    }

    [Test]
    public void WithoutAnActionItStaysIdleAndWithoutASkeletonThePictureStays()
    {
        var view = Show(TokenType.Empty, 2);
        // At level 1 the action would be playing by now.
        Pass(5);
        Assert.That(Clip(view), Is.EqualTo("EmptyIdle2"));

        view.OnReleased();
        Show(TokenType.Pie, 1, view);
        Assert.That((view.GetBelow<SkeletonAnimation>() == null, view.Icon.Object.Active && view.Icon.IsIconShown, view.AnimationLoadingCompleted), Is.EqualTo((true, true, true)));
    }

    [Test]
    public void AMergeResultPunchesAndFadesAsItsSkeleton()
    {
        var view = Show(TokenType.Empty, 1);
        view.ShowUpgrade(true);
        Play(() => view.DoFade(0.4f, Eases.Linear));
        Assert.That((view.Transform.LocalScale.X > 1, view.Icon.Object.Active), Is.EqualTo((true, false)));
        // The picture is hidden, so the fade has to reach the colour of the skeleton to be seen.
        Assert.That(view.Animation!.Skeleton.Color.A, Is.EqualTo(0.4).Within(0.01));
    }
}
