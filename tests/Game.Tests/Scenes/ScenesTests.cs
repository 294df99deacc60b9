using Lumora.Online;
using Lumora.Scenes;

namespace Lumora.Tests;

public class ScenesTests
{
    [TestCaseSource(typeof(TestScene), nameof(TestScene.Names))]
    public void TheScenePlaysItself(string name)
    {
        using var scene = TestScene.Find(name)!;
        var options = scene.Options;
        var texts = TextCheck.Shipped();
        var shownKeys = new SortedSet<string>();
        using var run = GameTest.Start(options with { BeforeFirstScene = [.. options.BeforeFirstScene, () => ForgetUntranslated(texts)] });
        run.Game.Start();
        WatchForKeys(texts, shownKeys).Forget();
        try
        {
            run.Play(() => scene.Play(new()), scene.Limit);
        }
        catch (Exception e) when (run.Errors.Any())
        {
            // The log names the cause, while the exception only says what did not appear.
            throw new AssertionException(string.Join('\n', run.Errors.Append(e.Message)), e);
        }
        finally
        {
            // Keys on screen are reported in place of any other failure: the player may have been looking for those words.
            Assert.That(shownKeys, Is.Empty, "These texts are shown, and not written in all thirteen languages");
        }
        Assert.That(run.Errors, Is.Empty);
    }

    // Without its key, a text that is written in English only is shown as its key, like one that was never written.
    private static void ForgetUntranslated(TextCheck texts)
    {
        foreach (var table in PKLocalizationService.Instance.LocalizedMessages)
            foreach (var key in table.Strings.Keys.Where(key => !texts.IsTranslated(key)).ToArray())
                table.Strings.Remove(key);
    }

    private static async Task WatchForKeys(TextCheck texts, ISet<string> found)
    {
        while (true)
        {
            found.UnionWith(Scene.FindAll<Text>().Where(text => text.Value.Contains('/')).SelectMany(text => texts.KeysIn(text.Value)));
            await Wait.NextFrame(Game.Running);
        }
    }
}
