/*
 * Sets or tweens the colour of a text between two stored colours, with stopping, delay and ease
 * left to PropertyAnimation.
 */
namespace Lumora;

public sealed class TextColorParams : ColorParams;

[Needs(typeof(Text))]
public sealed class TextColorAnimation : PropertyAnimation<TextColorParams>
{
    private Text? _text;

    public Text Text => _text != null ? _text : _text = Get<Text>()!;

    private protected override void Set(TextColorParams to) => Text.Color = to.Color;
    private protected override Tween MoveTo(TextColorParams to) => Text.DOColor(to.Color, to.Duration).BindTo(this);
}
