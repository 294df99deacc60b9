using Lumora.Heroine;

namespace Lumora.MiniGames;

/// <summary>The heroine's hair in two layers, between which things can be stuck. It lies behind and before her own head.</summary>
public sealed class CleanHeadSkeletonView : BaseSkeletonView
{
    /// <summary>Her answers to what was pulled out on the left or on the right of the screen.</summary>
    [Stored] private string[] _left = [], _right = [];
    [Stored] private string[] _hairSlots = [];
    /// <summary>For each hairstyle. The drawing has none of its own.</summary>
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
