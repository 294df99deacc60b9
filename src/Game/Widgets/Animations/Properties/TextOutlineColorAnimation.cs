/*
 * Sets or tweens the outline colour of a text, in the order and timing that PropertyAnimation
 * gives.
 */
namespace Lumora;

public sealed class TextOutlineColorParams : ColorParams;

[Needs(typeof(Text))]
public sealed class TextOutlineColorAnimation : PropertyAnimation<TextOutlineColorParams>
{
    private Text? _text;

    public Text Text => _text != null ? _text : _text = Get<Text>()!;

    private protected override void Set(TextOutlineColorParams to)
    {
        Text.OutlineData.Color = to.Color;
        // The colour was changed inside the outline data, so the text is rebuilt to show it.
        Text.Rebuild();
    }

    private protected override Tween MoveTo(TextOutlineColorParams to) => Text.DOColorOutline(to.Color, to.Duration).BindTo(this);
}
