namespace Lumora.Story;

/// <summary>The script of the duel with baguettes, which has a tune of its own from the first stroke to the last.</summary>
public sealed class EpisodeScene_4_3 : DefaultEpisodeScene
{
    private const string Duel = "music_duel";
    private const float FirstStroke = 8, LastStroke = 5;

    /// <summary>Sets the scene up from its beginning, because every slice of the episode begins with the view over the square.</summary>
    public override void Init(EpisodeConfig? baseStory, int startStageIndex) => base.Init(baseStory, FromTheStart);

    public override void Restart()
    {
        Sounds.PlayMusic();
        base.Restart();
    }

    public override Task ActionR1(Action? action)
    {
        DuelAfterFirstStroke();
        return base.ActionR1(action);
    }

    public override Task ActionAD1(Action? action)
    {
        DuelAfterFirstStroke();
        return base.ActionAD1(action);
    }

    public override Task Restart2()
    {
        Sounds.PlayMusic(Duel);
        return base.Restart2();
    }

    public override Task ActionL2(Action? action)
    {
        PeaceAfterLastStroke();
        return base.ActionL2(action);
    }

    public override Task ActionR2(Action? action)
    {
        PeaceAfterLastStroke();
        return base.ActionR2(action);
    }

    public override Task ActionAD2(Action? action)
    {
        PeaceAfterLastStroke();
        return base.ActionAD2(action);
    }

    protected override void GoOnFrom(int stage)
    {
        if (stage == 2)
            Sounds.PlayMusic(Duel);
    }

    private void DuelAfterFirstStroke() => EpisodeDelayedCall(FirstStroke, () => Sounds.PlayMusic(Duel));
    private void PeaceAfterLastStroke() => EpisodeDelayedCall(LastStroke, Sounds.PlayMusic);
}
