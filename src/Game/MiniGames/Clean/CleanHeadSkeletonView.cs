using Lumora.Heroine;

namespace Lumora.MiniGames;

/// <summary>Nola's hair in two layers, behind and before her own head, between which things can be stuck.</summary>
public sealed class CleanHeadSkeletonView : BaseSkeletonView
{
    /// <summary>The clips of Nola's reactions to things that were pulled out on the left of the screen.</summary>
    [Stored] private string[] _left = [];
    /// <summary>The clips of Nola's reactions to things that were pulled out on the right of the screen.</summary>
    [Stored] private string[] _right = [];
    [Stored] private string[] _hairSlots = [];
    /// <summary>The colour of each hairstyle. The drawing itself has none.</summary>
    [Stored] private SerializedDictionary<string, Color> _hairColors = [];

    public override void Init()
    {
        base.Init();
        var tone = SkinModificationBuilder.Current.GetColor(SkinCategory.SkinTone) ?? Color.Clear;
        foreach (var skeleton in Skeletons)
            SkinModificationBuilder.ApplyColorToSlots(skeleton, tone, SkinStorage.SlotLists.Hair.Slots);
    }

    public void SetHair(string? hairstyle)
    {
        if (!_hairColors.TryGetValue(hairstyle ?? "", out var color))
            color = _hairColors.Values.First();
        foreach (var skeleton in Skeletons)
            SkinModificationBuilder.ApplyColorToSlots(skeleton, color, _hairSlots);
    }

    public Task Left() => React(_left);
    public Task Right() => React(_right);
}
