using Engine;

namespace Velmoran.UI;

/// <summary>Stands beside texts whose colours move, so that all others cost nothing in a frame.</summary>
internal sealed class GradientMotion : Component
{
    private Text? _text;

    protected override void OnUpdate() => (_text ??= Get<Text>()!).SetMesh(false, true);
}
