/*
 * Shows the first episode's scene without the rest of the game and checks it through the keys of
 * EpisodeKeys. Build unlocks the rewind, dresses Nola, loads the scene and starts it. Play presses
 * keys, compares the names of the shots, and then tries the camera and the fast-forward.
 */
using Lumora.Data;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>The scene of the first episode alone, with a key for each of its operations.</summary>
public sealed class EpisodeScene : TestScene
{
    private DefaultEpisodeScene _scene = null!;

    protected override void Build()
    {
        FeaturesUnlockDataManager.Init();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.EpisodesRewind, forced: true);
        TrialEpisode.Dress("Tracksuit");
        _scene = (DefaultEpisodeScene)TrialEpisode.Load("1_1");
        // Added to the scene's own object, because EpisodeKeys looks for the scene there.
        _scene.Object.Add<EpisodeKeys>();
        TrialEpisode.Start(_scene).Forget();
    }

    public override async Task Play(Player player)
    {
        var cast = _scene.Get<Cast>()!;
        // The order counts: B leads back from L1 to Intro1, and 2 changes only the stage, so
        // Intro1 stays until A plays AD2.
        foreach (var (key, shot) in ((Key, string)[])[(Key.S, "Start"), (Key.I, "Intro1"), (Key.L, "L1"), (Key.B, "Intro1"), (Key.D2, "Intro1"), (Key.A, "AD2")])
        {
            Player.Press(key);
            await Wait.Seconds(0.5, Game.Running);
            Expect(cast.Shot.Name == shot, $"{key} shows {shot}");
        }
        Player.Press(Key.C);
        await Wait.Seconds(0.1, Game.Running);
        Expect(_scene.CameraController.Position == Vector3.Zero, "the camera stands at the stage's point");

        // The first press allows fast-forward, as the flag in EpisodeKeys begins as false.
        Player.Press(Key.F);
        await Wait.Seconds(0.1, Game.Running);
        await player.Tap(new Vector2(200, 300));
        await Wait.Seconds(1, Game.Running);
        await player.Tap("Skip");
        await Wait.Seconds(1.1, Game.Running);
        Expect(_scene.TimeScale == 5, "the skip button winds the scene forward");
    }
}
