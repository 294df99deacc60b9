namespace Lumora.House;

/// <summary>Gives one wall its own mask number for the shader of its material.</summary>
[Needs(typeof(MeshRenderer))]
public sealed class WallViewMaskChanger : Component
{
    private static readonly int StencilRef = Shader.PropertyId("_StencilRef");

    [Stored] private int _stencil;

    protected override void OnWake() => Get<MeshRenderer>()!.Material!.Properties.SetInt(StencilRef, _stencil);
}
