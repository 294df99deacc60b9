/*
 * Tests the effect manager and the pool beneath it with two small templates, Burst, which ends by
 * itself, and Halo, which loops. Effects are taken by name, count as used until they are released
 * or finish, and then wait under the pool's object to be lent again. The tests step the game by
 * frames, since copies are prepared and finished effects collected over time.
 */
using System.Numerics;
using Engine;
using Trying;

namespace Velmoran.Tests;

public class FxManagerTests
{
    private ContentFolder _content = null!;
    private TestGame _game = null!;

    private static int Parked => FxPool.Instance.Object.Children.Count;

    [SetUp]
    public void Begin()
    {
        // The registry asks for 24 Bursts, enough to spread over several frames. The Tail child
        // sits 2 units up and outlives the main system, which the flip and lifetime checks rely
        // on.
        _content = new(
            ("FXs.json", """
                { "$type": "FxManager", "Effects": [
                  { "SceneObject": "Burst", "Group": { "Name": "Other" }, "InstancesCount": 24 }, { "SceneObject": "Halo", "Group": { "Name": "Girl" } }] }
                """),
            ("Burst.template.json", """
                {
                  "components": [{ "type": "ParticleSystem", "Duration": 0.1, "Bursts": [3], "StartLifetime": 0.2, "StartRotation": [10, 30] }],
                  "children": [{ "name": "Tail", "at": [0, 2], "components": [{ "type": "ParticleSystem", "Duration": 0.1, "StartLifetime": 0.3 }, { "type": "TrailRenderer" }] }]
                }
                """),
            ("Halo.template.json", """{ "components": [{ "type": "ParticleSystem", "Looping": true, "Rate": 9, "StartLifetime": 0.1 }] }"""));
        _game = new(_content.Options);
        FxManager.Init();
    }

    [TearDown]
    public void End()
    {
        // The game goes first, as it reads from the content folder.
        _game.Dispose();
        _content.Dispose();
    }

    [Test]
    public void CopiesAreMadeInPortionsAndOnTheSpot()
    {
        List<int> made = [Parked];
        Assert.That(FxManager.Get("Halo", null), Is.Not.Null, "before its turn");
        for (var i = 0; i < 4; i++)
        {
            _game.Step();
            made.Add(Parked);
        }
        // Init makes one copy, then up to ten follow in each frame: 1, 11, 21, and the last four
        // make 25. Halo is asked for before its turn and is made at once.
        Assert.That(made, Is.EqualTo([1, 11, 21, 25, 25]));
    }

    [Test]
    public void WhatComesBackTwiceIsLentOnceAndAsNew()
    {
        var fx = FxManager.GetAndPlay("Burst", null)!.SetLayer(9).Flip(true).Flip(true).AppendLifetime(2);
        var (main, tail) = (fx.ParticleSystems[0], fx.ParticleSystems[1]);
        // Flip sets a state and doesn't toggle: after two calls the tail is at -2, not back at 2.
        // The lifetime is the template's 0.3 plus the 2 appended.
        Assert.That((main.StartRotation.Min, main.StartRotation.Max, tail.Transform.LocalPosition.Y, fx.GetLifeTime()), Is.EqualTo((210f, 190f, -2f, 2.3f)));
        // This move would run for 5 seconds, so it is still going at the release, which has to
        // stop it.
        var move = fx.Transform.MoveTo(Vector3.One, 5);
        fx.Transform.SetLocalScaleXY(3).SetLocalRotationZ(45);
        fx.Release();
        fx.Release();

        Assert.That(FxManager.Get("Burst", null, new(1, 2, 3)), Is.SameAs(fx));
        // Had the second Release queued the effect again, this request would get the same object
        // as the one above.
        Assert.That(FxManager.Get("Burst", null), Is.Not.SameAs(fx));
        Assert.That((fx.Transform.Position, fx.Transform.LocalScale, fx.Transform.LocalAngles), Is.EqualTo((new Vector3(1, 2, 3), Vector3.One, Vector3.Zero)));
        Assert.That((fx.Object.Layer, tail.Object.Layer, tail.Transform.LocalPosition.Y, fx.GetLifeTime()), Is.EqualTo((0, 9, 2f, 0.3f)));
        Assert.That((move.IsRunning, fx.IsPlaying, tail.Get<TrailRenderer>()!.Enabled), Is.EqualTo((false, false, false)));
    }

    [Test]
    public void AnEffectReturnsWhenItIsOverUnlessItLoopsOrHasATime()
    {
        PoolableFx[] out3 = [FxManager.GetAndPlay("Burst", null)!, FxManager.GetAndPlay("Burst", null)!, FxManager.GetAndPlay("Halo", null)!];
        out3[1].ReleaseAfter(1);
        _game.Step(30);
        // The first Burst ended by itself. The second is as short, but ReleaseAfter replaces that
        // end with its own time, and the looping Halo has no end.
        Assert.That(out3.Select(fx => fx.InUse), Is.EqualTo([false, true, true]));
        // Detaching doesn't return the effect; it stays in use.
        out3[2].DetachFromObject();
        _game.Step(31);
        Assert.That(FxManager.UsedEffects, Is.EqualTo([out3[2]]));

        var other = FxManager.Get("Burst", null);
        // The group is a new object, so it is matched by name. Halo belongs to Girl and returns,
        // while Burst belongs to Other and stays.
        FxManager.Release(new EffectGroup { Name = "Girl" });
        Assert.That(FxManager.UsedEffects, Is.EqualTo([other]));
    }

    [Test]
    public void NothingOfTheLastUseTakesAnEffectFromItsNextTaker()
    {
        // Five frames are enough for every copy to be made, so the next line empties the Burst
        // pool.
        _game.Step(5);
        var all = Enumerable.Range(0, 24).Select(_ => FxManager.GetAndPlay("Burst", null)!).ToArray();
        all[0].ReleaseAfter(0.5f);
        _game.Step(2);
        all[0].Release();
        // With all others lent, the released effect is the only free one and must come back. It is
        // taken without playing, so nothing in its new use would end it.
        Assert.That(FxManager.Get("Burst", null), Is.SameAs(all[0]));
        // The 0.5 second timer of the first use would run out in this time. Only a leftover of
        // that use could take the effect away.
        _game.Step(60);
        Assert.That(FxManager.UsedEffects, Is.EqualTo([all[0]]));
    }

    [Test]
    public void DestroyedEffectsAreForgotten()
    {
        // The parked copy is destroyed behind the pool's back, so the next request has to pass
        // over it.
        FxPool.Instance.Object.Children[0].Destroy();
        var card = new SceneObject("Card");
        var fx = FxManager.Get("Burst", card.Transform);
        Assert.That(fx != null);
        // The effect hangs on the card and is destroyed with it. Releasing it afterwards must
        // clear it from the used list without parking it.
        card.Destroy();
        FxManager.Release(fx);
        Assert.That((FxManager.UsedEffects.Count, Parked), Is.EqualTo((0, 0)));
    }

    [Test]
    public void WithoutARegistryTheGameGoesOnWithOneWarningForEachRequest()
    {
        // TearDown disposes whatever the field holds, so the first game is disposed here before it
        // is replaced.
        _game.Dispose();
        _game = new(new() { ContentFolders = [] });
        FxManager.Init();
        Assert.That(FxManager.GetAndPlay("Burst", null), Is.Null);
        Assert.That(_game.Log.Select(e => (e.Level, e.Text)), Is.EqualTo([(LogLevel.Info, "Created new FXs"), (LogLevel.Warning, "FX Burst not exist")]));
    }
}
