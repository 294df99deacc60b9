namespace Lumora.Scenes;

/// <summary>A slot that lights up while something is held over it.</summary>
public sealed class TraySlot : Component, IDragItemHoverable
{
    private static readonly Color Lit = new Color32(0xB9, 0xF0, 0xA0, 0xFF);

    public void OnHoverEnter() => Get<Image>()!.Color = Lit;
    public void OnHoverOver() { }
    public void OnHoverExit() => Get<Image>()!.Color = Color.White;
}

/// <summary>A thing that falls into the slot below it, or back to where it was.</summary>
public sealed class TrayThing : DragElement
{
    private const float Lift = 0.5f;

    private Vector3 _home;

    protected override void OnStart() => _home = Position;

    public override void OnDown(InputPoint point)
    {
        base.OnDown(point);
        Transform.KillTweens();
        Transform.ScaleTo(new Vector2(1.15f), 0.1);
    }

    protected override void OnDroppedOver(IDragItemHoverable? hoverable)
    {
        if (hoverable is TraySlot slot)
            _home = slot.Transform.Position with { Z = _home.Z };
        Transform.MoveTo(_home, 0.15).With(Eases.OutQuad);
        Transform.ScaleTo(Vector2.One, 0.15);
    }

    // While it is dragged, the thing lies in front of all others.
    protected override Vector3 Move(Vector2 touchPosition) => new(touchPosition, _home.Z - Lift);
}
