using Velmoran.AssetManagement;

namespace Lumora.Merge;

/// <summary>
/// A tooltip with a row of pictures that shows how a token is used. For a token in a special state, such as in a web, it shows the pictures made for
/// that state.
/// </summary>
public sealed class TokenInfoTooltipExtendedFlow : TokenInfoTooltipBaseFlow
{
    public sealed class FlowInfo
    {
        /// <summary>Whether the row of pictures begins with that of the explained token.</summary>
        public bool IsChangeable;
        public List<AssetReference> AssetReferenceSprites = [];

        /// <summary>Whether the row has the usual three pictures. Other rows have a second arrow and a fourth picture.</summary>
        public bool IsDefault => AssetReferenceSprites.Count == (IsChangeable ? 2 : 3);
    }

    private const float PictureSize = 2, PicturePitch = 3.3f;

    [Stored] private Transform _iconsContainer = null!;
    [Stored] private SceneObject _arrow = null!;
    [Stored] private List<Image> _icons = [];
    [Stored] private SerializedDictionary<TokenType, FlowInfo> _flows = [];
    /// <summary>
    /// The keys in the merge pool of the pictures that explain special states of tokens. Each is the name of the state's class, followed by "Flow".
    /// </summary>
    [Stored] private List<string> _flowByModifier = [];

    private ModifierFlow? _modifierFlow;
    private CancellationTokenSource? _loads;

    public bool CanBeShown(TokenData token) => _flows.ContainsKey(token.Type) || PanelOf(token) is not null;

    public override void Clear()
    {
        using var loads = _loads;
        _loads = null;
        loads?.Cancel();
        MergePool.Release(_modifierFlow);
        _modifierFlow = null;
    }

    protected override Vector2 Fill(TokenData token)
    {
        var panel = PanelOf(token);
        _iconsContainer.Object.SetActive(panel is null);
        if (panel is null)
            return FillRow(token, _flows[token.Type]);
        _modifierFlow = MergePool.Get<ModifierFlow>(panel)!;
        _modifierFlow.Object.SetupToParent(Pictures.Object);
        _modifierFlow.Object.SetLayer(Object.Layer, withChildren: true);
        _modifierFlow.Init(token);
        return RowOf(3);
    }

    private static Vector2 RowOf(int pictures) => new((pictures - 1) * PicturePitch + PictureSize, PictureSize);

    private static async Task Show(Image image, Task<Sprite?> load, CancellationToken fill)
    {
        if (await load is not { } sprite || fill.IsCancellationRequested)
            return;
        image.Sprite = sprite;
        image.Object.SetActive(true);
    }

    // A picture that is missing is left out. The text and the other pictures explain enough.
    private static async Task<Sprite?> Load(AssetReference reference, CancellationToken fill)
    {
        try
        {
            return await Assets.LoadAsync<Sprite>(reference, null, fill);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            return null;
        }
    }

    private string? PanelOf(TokenData token) => token.Modifier is { } modifier ? _flowByModifier.Find(key => key == $"{modifier.GetType().Name}Flow") : null;

    private Vector2 FillRow(TokenData token, FlowInfo info)
    {
        var fill = (_loads = CancellationTokenSource.CreateLinkedTokenSource(Alive)).Token;
        _icons.ForEach(static icon => icon.Object.SetActive(false));
        _arrow.SetActive(!info.IsDefault);
        _iconsContainer.SetLocalPositionX(info.IsDefault ? 0 : -PicturePitch / 2);

        var loads = info.AssetReferenceSprites.Select(reference => Load(reference, fill));
        if (info.IsChangeable)
            loads = loads.Prepend(TokenHelper.LoadIcon(token.Type, token.Level, fill));
        foreach (var (icon, load) in _icons.Zip(loads))
            Show(icon, load, fill).Forget();
        return RowOf(info.IsDefault ? 3 : 4);
    }
}
