/*
 * Builds a small episode scene from text, with known clip lengths, and lets tests open it, move
 * time on and look at its figures, tracks and sounds. The files are written when the fixture is
 * created, reach the game through Options and are deleted after the last test. A test calls Open
 * first, because the helpers that look up figures read the scene it stores in Played.
 */
using System.Reflection;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

/// <summary>Tests of a scene of two figures with hand-written clips. Nola's clips last a second, the other figure's two.</summary>
public abstract class EpisodeSceneTest : GameTest
{
    /// <summary>
    /// The body of all five sound files below, which differ only in their names.
    /// </summary>
    private const string Beep = """{ "voices": [{ "from": "Story/bees" }] }""";

    /// <summary>
    /// The camera points are not listed in the order of the stages, so they have to be found by
    /// key. The stage lists start with an empty entry, which makes index 1 the first choice. In
    /// that choice Nola's intro lasts one second and the other figure's two, so they end at
    /// different times.
    /// </summary>
    private const string Template = """
        {
          "layer": "Interactive",
          "components": [
            { "type": "ChoicesCameraController", "_cameraPoints": [
              { "_key": "Stage1", "_position": [5, 0] }, { "_key": "Init", "_position": [-4, 2] }, { "_key": "Stage2", "_position": [9, 1] }] },
            { "type": "SceneSounds", "_music": "T/Tune", "_ambient": "T/Air", "_sounds": ["T/Beep"], "_stageSounds": [{}, {
              "_intro": "T/Beep", "_loop": "T/Hum", "_actionMusicR": "T/Fanfare",
              "_interruptions": [{ "Stage": "ActionAD", "StopMusic": true, "Delay": 0.5, "Music": "T/Fanfare" }] }] },
            { "type": "DefaultEpisodeScene", "_groupAnimations": "#Group", "_nola": "#Nola", "_cameraBoneFollower": "#Eye", "_parallaxes": ["#Far", "#Old"] }
          ],
          "children": [
            { "name": "Group", "components": [{ "type": "GroupStageAnimations", "_animations": ["#Nola", "#Other"] }] },
            { "name": "Eye", "components": [{ "type": "CameraBoneFollower", "_followTransform": "#Eye" }] },
            { "name": "Far", "at": [10, 2, 5], "components": [{ "type": "PositionParallaxElement", "_horizontalValue": 0.5 }] },
            { "name": "Old", "components": [{ "type": "ObsoletePositionParallaxElement", "_verticalValue": 1 }] },
            { "name": "Dust", "components": [{ "type": "ParticleSystem", "SimulationSpeed": 2 }] },
            { "name": "Nola", "from": "Characters/Nola/StoryNolaView", "components": [
              { "type": "SkeletonAnimation", "_data": "T/Nola" },
              { "type": "NolaStageAnimation", "_stageAnimations": [{},
                { "_intro": "Enter", "_introIdle": "Idle", "_choice1": { "_action": "Act", "_actionLoop": "Sit" }, "_choice2": { "_action": "Act" }, "_choice3": { "_action": "Act" } },
                { "_transitionLoop": "Walk", "_intro": "Misspelt", "_introIdle": "Idle" }, {}] }] },
            { "name": "Other", "components": [
              { "type": "SkeletonAnimation", "_data": "T/Other" },
              { "type": "BaseSkeletonStageAnimation", "_stageAnimations": [{}, { "_intro": "Long", "_introIdle": "Rest", "_choice1": { "_action": "Long", "_actionLoop": "Rest" } }, {}] }] }
          ]
        }
        """;

    /// <summary>
    /// The events of Act come at 0.25 and 0.5 of its one second, so both fall before the clip ends.
    /// </summary>
    private readonly ContentFolder _content = new(
        ("T/Scene.template.json", Template),
        ("T/Nola.skeleton.json", """
            { "from": "Characters/Nola/Acting", "clips": {
              "Enter": { "length": 1 }, "Act": { "length": 1, "events": [[0.25, "vibration_light"], [0.5, "reaction"]] } } }
            """),
        ("T/Other.skeleton.json", """{ "mix": 0.2, "clips": { "Long": { "length": 2 }, "Rest": { "length": 1 } } }"""),
        ("T/Beep.sound.json", Beep), ("T/Hum.sound.json", Beep), ("T/Tune.sound.json", Beep), ("T/Air.sound.json", Beep), ("T/Fanfare.sound.json", Beep));

    protected override GameOptions Options => _content.Options;

    protected DefaultEpisodeScene Played { get; private set; } = null!;
    /// <summary>
    /// Evaluated anew on each enumeration, so it tells what the channel holds at that moment. Each
    /// source must have a clip.
    /// </summary>
    protected static IEnumerable<string> Sounding => Velmoran.SoundManager.SoundsAudio.Select(audio => audio.AudioSource.Clip!.Name);

    /// <summary>
    /// Runs once for the fixture, so a file that one test writes is still there for the tests after
    /// it.
    /// </summary>
    [OneTimeTearDown]
    public void DeleteContent() => _content.Dispose();

    /// <summary>
    /// The cameras and the outfit are set up before the scene is copied and started. The call
    /// returns when the start has been played through.
    /// </summary>
    protected void Open(int stage = BaseEpisodeScene.FromTheStart, string address = "T/Scene")
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        TrialEpisode.Dress("Tennis");
        Played = Resources.Load<SceneObject>(address)!.Copy().Get<DefaultEpisodeScene>()!;
        Run.Play(() => TrialEpisode.Start(Played, stage));
    }

    protected void Write(string name, string text) => _content.Write(name, text);
    /// <summary>
    /// Sixty steps make a second, rounded to whole steps: 0.5 gives 30 and 0.1 gives 6, while 0.005
    /// gives none.
    /// </summary>
    protected void Pass(double seconds) => Run.Step((int)Math.Round(seconds * 60));
    protected Transform Part(string path) => Played.Object.Find(path)!.Transform;
    protected TrackEntry? TrackOf(string figure) => Played.Object.Find(figure)!.Get<SkeletonAnimation>()!.State.GetCurrent(0);

    /// <summary>Reports a completed story to all scenes, without playing one.</summary>
    protected static void CompleteStory()
    {
        // An event can be raised only by its own class, so its delegate is fetched from the
        // private field behind it. Some scene must have subscribed by then, as an event without
        // subscribers holds null and the call would throw.
        var completed = typeof(EpisodeConfig).GetField(nameof(EpisodeConfig.StaticCompleted), BindingFlags.Static | BindingFlags.NonPublic)!;
        ((Action<EpisodeConfig>)completed.GetValue(null)!)(new());
    }

    /// <summary>How long a flow lasts, in seconds of the game's time.</summary>
    protected float Lasts(Func<Task> flow)
    {
        // The end is noted inside the flow, as soon as it completes, so that time spent by
        // Run.Play afterwards is not counted.
        var (start, end) = (Clock.Time, 0f);
        Run.Play(async () =>
        {
            await flow();
            end = Clock.Time;
        });
        return end - start;
    }
}
