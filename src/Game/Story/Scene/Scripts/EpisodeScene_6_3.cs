/*
 * Changes the ambience from street to bar as the story goes indoors. EnterTheClub does it two
 * seconds into the intro of choice 2 or its replay, and stage 3 has the bar from the outset.
 */
namespace Lumora.Story;

/// <summary>The script of the way from the street into the club, each with its own ambience.</summary>
public sealed class EpisodeScene_6_3 : DefaultEpisodeScene
{
    private const string Street = "Episode_6_3_ambience_street", Bar = "Episode_6_3_ambience_bar";

    public override void Restart()
    {
        Sounds.PlayAmbient(Street);
        base.Restart();
    }

    public override Task Intro2()
    {
        EnterTheClub();
        return base.Intro2();
    }

    public override void PreRestart2()
    {
        // The failed run may have reached the bar already, so the street is set again first.
        Sounds.PlayAmbient(Street);
        EnterTheClub();
        base.PreRestart2();
    }

    public override void PreRestart3()
    {
        Sounds.PlayAmbient(Bar);
        base.PreRestart3();
    }

    protected override void GoOnFrom(int stage)
    {
        if (stage == 3)
            Sounds.PlayAmbient(Bar);
    }

    private void EnterTheClub() => EpisodeDelayedCall(2, () => Sounds.PlayAmbient(Bar));
}
