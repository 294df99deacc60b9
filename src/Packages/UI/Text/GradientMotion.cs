using Engine;

namespace Velmoran.UI;

/// <summary>Moves the colours of the text beside it. Other texts have no such component, so that they cost nothing in a frame.</summary>
internal sealed class GradientMotion : Component
{
    private Text? _text;

    protected override void OnUpdate() => (_text ??= Get<Text>()!).SetMesh(false, true);
}
