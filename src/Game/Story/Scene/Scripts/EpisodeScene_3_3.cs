/*
 * Times the ambience, the particles and Nola's colours to the descent and the cave. GoDown
 * schedules the sounds of the way down for the intro and for a replay of choice 1, while later
 * replays ask for the cave directly. InitObjects must run before a reset or a replay of choice 2,
 * because both paint Nola with the colours that it has stored.
 */
namespace Lumora.Story;

/// <summary>The script of the way down a chute into a cave of props. A bottle of stage soot makes Nola a silhouette until the replay.</summary>
public sealed class EpisodeScene_3_3 : DefaultEpisodeScene
{
    private const string Indoors = "Episode_3_3_ambience_indoors", Cave = "Episode_3_3_ambience_cave";

    [Stored] private VfxUtils.BaseVfxData _motionBlur = new(), _cageFall = new(), _glassBreak = new();

    private FaceColors _defaultColors;

    protected override List<VfxUtils.BaseVfxData> Vfxs => [_motionBlur, _cageFall, _glassBreak];

    public override void PlayMusic()
    {
        Sounds.PlayMusic();
        Sounds.StopAmbient();
    }

    public override void InitObjects(int stageIndex)
    {
        // Read anew at each call, so that the colours painted back later are those of the look at
        // this moment.
        _defaultColors = FaceColors.OfCurrentLook;
        base.InitObjects(stageIndex);
    }

    public override void ResetObjects()
    {
        base.ResetObjects();
        _defaultColors.Paint(Nola!.Skeleton);
    }

    public override void Restart()
    {
        Sounds.StopAmbient();
        base.Restart();
    }

    public override Task Intro1()
    {
        GoDown();
        return base.Intro1();
    }

    public override void PreRestart1()
    {
        // A failed run may have left the cave's ambience on, and GoDown brings the next sound only
        // after 7.5 seconds.
        Sounds.StopAmbient();
        GoDown();
        base.PreRestart1();
    }

    public override Task ActionL1(Action? action)
    {
        _cageFall.Play();
        return base.ActionL1(action);
    }

    public override Task ActionR1(Action? action)
    {
        EpisodeDelayedCall(6.53f, _cageFall.PlayNow);
        return base.ActionR1(action);
    }

    public override void PreRestart2()
    {
        Sounds.PlayAmbient(Cave);
        _defaultColors.Paint(Nola!.Skeleton);
        base.PreRestart2();
    }

    public override Task ActionL2(Action? action)
    {
        _glassBreak.Play();
        return base.ActionL2(action);
    }

    public override Task ActionR2(Action? action)
    {
        _glassBreak.Play();
        return base.ActionR2(action);
    }

    // Nola may have left the cave before the choice failed.
    public override void PreRestart3()
    {
        Sounds.PlayAmbient(Cave);
        base.PreRestart3();
    }

    public override Task ActionL3(Action? action)
    {
        EpisodeDelayedCall(17, Sounds.StopAmbient);
        return base.ActionL3(action);
    }

    public override Task ActionAD3(Action? action)
    {
        EpisodeDelayedCall(13, Sounds.StopAmbient);
        return base.ActionAD3(action);
    }

    protected override void GoOnFrom(int stage) => Sounds.PlayAmbient(Cave);

    private void GoDown()
    {
        _motionBlur.Play();
        // The indoor ambience has 2.5 seconds, from 7.5 to 10, before the cave takes its place.
        EpisodeDelayedCall(7.5f, () => Sounds.PlayAmbient(Indoors));
        EpisodeDelayedCall(10, () => Sounds.PlayAmbient(Cave));
    }

    protected override void OnNolaSkeletonEvent(string eventName)
    {
        // Blackens the skeleton alone. _defaultColors stays as it was, so ResetObjects and
        // PreRestart2 can undo it.
        if (eventName == ChangeNolaColorOnEvent.ColorEvent)
            FaceColors.All(Color.Black).Paint(Nola!.Skeleton);
    }
}
