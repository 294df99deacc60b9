/*
 * Tests the generic keyed pool through a small kitchen pool whose items are read from a JSON file.
 * An object is created or reused by Get, told of each stage through its hooks, and returned by
 * Release to wait inactive under the pool's root object. The Dish component records those calls,
 * which lets the tests check their order as well as their number.
 */
using System.Numerics;
using Engine;
using Trying;
using Velmoran.ObjectPool;

namespace Velmoran.Tests;

public class PoolTests
{
    public enum Thing { Cup, Plate, Fork }

    /// <summary>
    /// The pool passes itself as the first type argument, and its name returns in the config path,
    /// the root object and the log texts expected below.
    /// </summary>
    public sealed class KitchenPool : Pool<KitchenPool, KitchenPoolItem, KitchenPoolComponent, Thing>;
    public sealed class KitchenPoolItem : PoolItem<Thing>;
    public sealed class KitchenPoolComponent : PoolableComponent<Thing>;

    public sealed class Dish : Component, ICreatable, IReceivable, IReleasable
    {
        public List<string> Told { get; } = [];
        private CancellationToken _use;

        public void OnCreated() => Told.Add("created");

        public void OnReceived()
        {
            Told.Add("received");
            // The token of this use is kept, because the next use has a new one.
            _use = Alive;
        }

        /// <summary>
        /// The hook must run after the lifetime token is cancelled but before the object is
        /// switched off. Any other order is recorded as too late.
        /// </summary>
        public void OnReleased() => Told.Add(Object.Active && _use.IsCancellationRequested ? "released" : "released too late");
    }

    private TestGame _run = null!;
    private ContentFolder _content = null!;

    [SetUp]
    public void Begin()
    {
        // Fork has a key but no template, for the case where nothing can be made.
        _content = new(
            ("Trials/Dish.template.json", """{ "components": [{ "type": "Dish" }] }"""),
            ("ObjectPool/KitchenPool.json", """
                { "Items": [{ "Key": "Cup", "Count": 3, "SceneObject": "Trials/Dish" }, { "Key": "Plate", "Count": 1, "SceneObject": "Trials/Dish" }, { "Key": "Fork" }] }
                """));
        _run = new(_content.Options);
    }

    [TearDown]
    public void End()
    {
        _run.Dispose();
        _content.Dispose();
    }

    [Test]
    public void ADishIsLentAgainWithAFreshLife()
    {
        var dish = KitchenPool.Get<Dish>(Thing.Cup)!;
        // Without a position or parent, a dish stands at the root of the active scene at (1000,
        // 1000, 0).
        Assert.That((dish.Object.Active, dish.Object.Parent, dish.Object.Scene, dish.Transform.Position),
            Is.EqualTo((true, (SceneObject?)null, Scene.Active, new Vector3(1000, 1000, 0))));
        KitchenPool.Release(dish);
        // Release takes the component or its object. The second call only warns and must not queue
        // the dish twice, or the last Get of this test would lend it again.
        KitchenPool.Release(dish.Object);
        Assert.That(_run.Log[^1], Is.EqualTo(new LogEntry(LogLevel.Warning, "[KitchenPool] Object with key Cup, already released.", null, dish.Object)));
        Assert.That((dish.Object.Active, dish.Object.Parent?.Name), Is.EqualTo((false, "[KitchenPool]")));

        var other = KitchenPool.Get<Dish>(Thing.Plate)!;
        Assert.That(KitchenPool.Get<Dish>(Thing.Cup, new(1, 2, 3), other.Transform), Is.SameAs(dish));
        Assert.That((dish.Transform.Position, dish.Object.Parent), Is.EqualTo((new Vector3(1, 2, 3), other.Object)));
        // Created appears once although the dish was lent twice, and the refused second release
        // left no entry.
        Assert.That(dish.Told, Is.EqualTo(["created", "received", "released", "received"]));
        Assert.That(KitchenPool.Get<Dish>(Thing.Cup), Is.Not.SameAs(dish));
    }

    [Test]
    public void ADishKeepsNothingOfWhereItLay()
    {
        var table = new SceneObject("Table");
        var dish = KitchenPool.Get<Dish>(Thing.Cup, table.Transform)!;
        // The card with the dish shrinks away before it gives the dish back.
        (table.Transform.LocalScale, dish.Transform.LocalAngles, dish.Transform.Opacity) = (Vector3.Zero, new(0, 0, 90), 0);
        KitchenPool.Release(dish);

        var again = KitchenPool.Get<Dish>(Thing.Cup)!;
        Assert.That(again, Is.SameAs(dish));
        // Scale, angles and opacity are set back to their neutral values, whatever the parent or
        // the last user did to them.
        Assert.That((again.Transform.LocalScale, again.Transform.LocalAngles, again.Transform.Opacity), Is.EqualTo((Vector3.One, Vector3.Zero, 1f)));
    }

    [Test]
    public void WhatTheSceneTookWithItIsNotLent()
    {
        var dish = KitchenPool.Get<Dish>(Thing.Cup)!;
        KitchenPool.Release(dish);
        dish.Object.Destroy();
        // The destroyed dish is still known to the pool, so Get has to skip it and make a new one.
        Assert.That(KitchenPool.Get<Dish>(Thing.Cup), Is.Not.Null.And.Not.SameAs(dish));

        Assert.That(KitchenPool.Get<Dish>(Thing.Fork), Is.Null, "it has no template");
        Assert.That(_run.Errors, Is.EqualTo(["[KitchenPool] Key Fork not found."]));
    }

    [Test]
    public void CopiesAreMadeInAdvanceOneOfEachKeyAFrame()
    {
        var runner = new SceneObject("Runner").Add<RoutineRunner>();
        var routine = runner.StartRoutine(KitchenPool.PrePool());
        var frames = 0;
        for (; routine.IsRunning; frames++)
            _run.Step();
        // Each frame makes one copy per key that still lacks some: Cup and Plate, then Cup, then
        // Cup. That is three frames, and a fourth may pass before the routine is seen to end.
        Assert.That(frames, Is.InRange(3, 4));
        // Preparing a copy calls only the creation hook; it is neither received nor released until
        // it is lent.
        Assert.That(KitchenPool.Get<Dish>(Thing.Cup)!.Told, Is.EqualTo(["created", "received"]));
        // Three cups and one plate were made and one cup is lent, so three wait.
        Assert.That(Scene.Lasting.Roots.Single(r => r.Name == "[KitchenPool]").Children, Has.Count.EqualTo(3));
    }

    [Test]
    public void FillingMakesOnlyWhatIsStillLacking()
    {
        KitchenPool.Get<Dish>(Thing.Cup);
        _run.Game.Play(static () => KitchenPool.Fill(Game.Running));
        // The lent cup counts towards its three, so Fill adds two cups and one plate.
        Assert.That(Scene.Lasting.Roots.Single(r => r.Name == "[KitchenPool]").Children, Has.Count.EqualTo(3));
    }
}
