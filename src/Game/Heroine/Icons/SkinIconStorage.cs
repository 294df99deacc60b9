using Velmoran.AssetManagement;

namespace Lumora.Heroine;

/// <summary>The pictures on the cards of looks, by the icon's name.</summary>
public sealed class SkinIconStorage : BaseAssetManager;
