using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>
/// The script of an episode that puts a costume on Nola over the outfit that the player chose, and may take it off again. Each choice begins, and is
/// replayed, in what the choices before it have left on her, even when a slice of the episode begins with it.
/// </summary>
public abstract class SceneInCostume : DefaultEpisodeScene
{
    private SkinSetData? _costume;

    /// <summary>The event of Nola's figure at which the costume goes on.</summary>
    protected abstract string On { get; }
    /// <summary>The event of Nola's figure at which the costume comes off. Null when it stays on.</summary>
    protected virtual string? Off => null;

    private StoryCostume Costume => field ??= new(Nola!);

    public override void Init(EpisodeConfig? baseStory, int startStageIndex)
    {
        _costume = baseStory?.SkinDataset.FirstOrDefault();
        base.Init(baseStory, startStageIndex);
    }

    /// <summary>Takes the costume off, because the player may choose another outfit next.</summary>
    public override void ResetObjects()
    {
        base.ResetObjects();
        Costume.TakeOff();
    }

    public override Task Intro1()
    {
        Costume.Begin();
        if (_costume != null)
            Costume.Prepare(_costume);
        return base.Intro1();
    }

    public override void PreRestart1()
    {
        base.PreRestart1();
        DressFor(1);
    }

    public override void PreRestart2()
    {
        base.PreRestart2();
        DressFor(2);
    }

    public override void PreRestart3()
    {
        base.PreRestart3();
        DressFor(3);
    }

    protected abstract bool IsWornAt(int stage);

    protected override void GoOnFrom(int stage)
    {
        // The slice has just dressed Nola in the outfit that the player chose.
        Costume.Begin();
        if (_costume != null)
            Costume.Prepare(_costume);
        DressFor(stage);
    }

    protected override void OnNolaSkeletonEvent(string eventName)
    {
        if (eventName == On && _costume != null)
            Costume.PutOn(_costume, seen: true);
        else if (eventName == Off)
            Costume.TakeOff(seen: true);
    }

    private void DressFor(int stage)
    {
        if (!IsWornAt(stage))
            Costume.TakeOff();
        else if (_costume != null)
            Costume.PutOn(_costume);
    }
}
