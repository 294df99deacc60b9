/*
 * Switches the ambient sound between Room and Game along the stages. Delayed calls make the
 * changes that fall within a stage, while GoOnFrom sets the sound at once.
 */
namespace Lumora.Story;

/// <summary>The script of an episode in a quiet changing room and on a loud court.</summary>
public sealed class EpisodeScene_2_1 : DefaultEpisodeScene
{
    private const string Room = "Episode_2_1_Ambience_Room", Game = "Episode_2_1_Ambience_Game";

    public override void PlayMusic()
    {
        Sounds.PlayMusic();
        Sounds.StopAmbient();
    }

    public override void Restart()
    {
        Sounds.PlayAmbient(Room);
        base.Restart();
    }

    public override Task Intro1()
    {
        EpisodeDelayedCall(13, () => Sounds.PlayAmbient(Room));
        return base.Intro1();
    }

    public override Task Intro2()
    {
        EnterTheCourt();
        return base.Intro2();
    }

    public override void PreRestart2()
    {
        // Room must sound first, because the replay of stage 2 changes to Game only after 5
        // seconds, as Intro2 does.
        GoOnFrom(2);
        EnterTheCourt();
        base.PreRestart2();
    }

    public override void PreRestart3()
    {
        GoOnFrom(3);
        base.PreRestart3();
    }

    /// <summary>
    /// Stage 2 gives Room and any other stage Game, so PreRestart3 gets the court at once.
    /// </summary>
    protected override void GoOnFrom(int stage) => Sounds.PlayAmbient(stage == 2 ? Room : Game);

    private void EnterTheCourt() => EpisodeDelayedCall(5, () => Sounds.PlayAmbient(Game));
}
