/*
 * Plays one step of the flow popup in two phases. Init fills in the content and sets the hidden
 * starting pose, from which DoShow then animates. FlowPopup calls Init when it starts to open and
 * DoShow later with a growing delay, so that the slots come in one after another.
 */
using Lumora.Localization;

namespace Lumora.Meta;

/// <summary>One of the steps by which the flow popup explains how to get something: a picture, a description, and the arrow that leads to
/// it.</summary>
public sealed class FlowItemSlot : Component
{
    [Stored] private Image _icon = null!, _arrow = null!;
    [Stored] private Text _description = null!;
    [Stored] private float _textPositionY;
    [Stored] private FadeGroup _fadeGroup = null!;

    public Image Icon => _icon;

    /// <summary>Fills the slot, which stays invisible until <see cref="DoShow"/>.</summary>
    public void Init(FlowPopupConfig.SlotParams step)
    {
        // An unknown sprite id only hides the picture; the text and the arrow are still shown.
        _icon.Object.SetActive(FlowPopupConfig.Sprites.TryGetValue(step.SpriteId, out var picture));
        _icon.Sprite = picture;
        _icon.Transform.SetLocalRotationZ(0);
        _description.Value = TextLocalization.GetTranslations(step.Description);
        _description.Transform.SetLocalPositionY(-2);
        _arrow.SetAlpha(0);
        _arrow.Transform.SetLocalScaleXY(0.5f);
        _fadeGroup.SetAlpha(0);
        Transform.SetLocalScaleXY(0.5f);
    }

    public Task DoShow(float delay)
    {
        // The last turn ends at 0, so the picture comes to rest upright, 0.73 s after the start.
        var wobble = new Sequence().Append(Turn(15, 0.2f)).Append(Turn(-5, 0.2f)).Append(Turn(2, 0.2f)).Append(Turn(0, 0.13f));
        var growth = new Sequence()
            .Append(Transform.DOScaleXY(1.1f, 0.23f))
            .Join(_fadeGroup.Fade(1, 0.2f, FadeElements.All))
            .Append(Transform.DOScaleXY(0.98f, 0.23f))
            .Append(Transform.DOScaleXY(1, 0.13f))
            .Insert(0.1, _description.Transform.MoveLocalYTo(_textPositionY, 0.4f).With(Eases.OutBack))
            .With(Eases.InOutSine);
        var arrow = new Sequence()
            .Append(_arrow.Transform.DOScaleXY(1.1f, 0.43f).With(Eases.OutCubic))
            .Join(_arrow.DOFade(1, 0.2f))
            .Append(_arrow.Transform.DOScaleXY(1, 0.3f).With(Eases.InOutSine));
        // The arrow starts 0.3 s after the rest and also takes 0.73 s, so it decides the length:
        // with a delay of 0.08 the task ends after 1.11 s.
        return new Sequence().Insert(delay, wobble).Insert(delay, growth).Insert(delay + 0.3, arrow).BindTo(this).Ended(Alive);

        Tween Turn(float angle, float duration) => _icon.Transform.TurnLocalTo(angle, duration).With(Eases.InOutSine);
    }
}
