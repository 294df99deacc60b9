using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>
/// The script of the fashion show. Behind a lit screen Nola is only a shadow. It changes clothes, and Nola steps out in the violet gown.
/// </summary>
public sealed class EpisodeScene_6_1 : DefaultEpisodeScene
{
    private const string Shadow = "undress_Base", Gown = "change_clothes_Defile_Violet", Own = "dress_Base";

    private SkinSetData? _set0, _set1;

    private StoryCostume Costume => field ??= new(Nola!);

    public override void Init(EpisodeConfig? baseStory, int startStageIndex)
    {
        if (baseStory?.SkinDataset is [var shadow, var gown, ..])
            (_set0, _set1) = (shadow, gown);
        else
            Log.Error($"{Name} needs the sets for the shadow and the gown, and plays without them", this);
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
        if (_set0 != null && _set1 != null)
        {
            Costume.Prepare(_set0);
            Costume.Prepare(_set1);
        }
        return base.Intro1();
    }

    public override void PreRestart1()
    {
        Costume.TakeOff();
        base.PreRestart1();
    }

    public override void PreRestart2()
    {
        GoOnFrom(2);
        base.PreRestart2();
    }

    public override void PreRestart3()
    {
        GoOnFrom(3);
        base.PreRestart3();
    }

    // The slice has dressed Nola in the outfit that the player chose, but from the second choice on she wears the gown.
    protected override void GoOnFrom(int stage)
    {
        Costume.Begin();
        OnNolaSkeletonEvent(Gown);
    }

    protected override void OnNolaSkeletonEvent(string eventName)
    {
        if (eventName == Shadow && _set0 != null)
            Costume.PutOn(_set0, Color.Black);
        else if (eventName == Gown && _set1 != null)
            Costume.PutOn(_set1);
        else if (eventName == Own)
            Costume.TakeOff();
    }
}
