namespace Lumora.Story;

/// <summary>The script of the climb up the chimney, in a sweep's suit. If Nola looks up first, she is black with soot until the replay.</summary>
public sealed class EpisodeScene_16_1 : SceneInCostume
{
    private FaceColors _defaultColors;

    protected override string On => "Naruto";

    public override void InitObjects(int stageIndex)
    {
        _defaultColors = FaceColors.OfCurrentLook;
        base.InitObjects(stageIndex);
    }

    public override void ResetObjects()
    {
        base.ResetObjects();
        _defaultColors.Paint(Nola!.Skeleton);
    }

    public override void PreRestart2()
    {
        base.PreRestart2();
        _defaultColors.Paint(Nola!.Skeleton);
    }

    protected override bool IsWornAt(int stage) => stage > 1;

    protected override void OnNolaSkeletonEvent(string eventName)
    {
        base.OnNolaSkeletonEvent(eventName);
        if (eventName == ChangeNolaColorOnEvent.ColorEvent)
            FaceColors.All(Color.Black).Paint(Nola!.Skeleton);
    }
}
