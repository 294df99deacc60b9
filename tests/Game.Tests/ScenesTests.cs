/*
 * Plays each named scene once in a game of its own and fails if that run has gathered any errors.
 */
using Lumora.Scenes;

namespace Lumora.Tests;

public class ScenesTests
{
    [TestCaseSource(typeof(TestScene), nameof(TestScene.Names))]
    public void TheScenePlaysItself(string name)
    {
        using var scene = TestScene.Find(name)!;
        using var run = GameTest.Start(scene.Options);
        run.Game.Start();
        run.Play(() => scene.Play(new()));
        Assert.That(run.Errors, Is.Empty);
    }
}
