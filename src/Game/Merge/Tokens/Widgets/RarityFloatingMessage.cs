using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A word that rises over a token that is rare or new to the player.</summary>
public sealed class RarityFloatingMessage : Component, Velmoran.ObjectPool.IReceivable
{
    public enum RarityType { Rare = 0, VeryRare = 1, Extra = 2, New = 3 }

    [Stored] private Text _text = null!;
    [Stored] private SerializedDictionary<RarityType, string> _keys = [];

    /// <summary>
    /// Shows the word after a short wait, when the new token has nearly reached its cell. The label then returns to its pool by itself.
    /// </summary>
    public void Show(RarityType type, Vector3 startPosition)
    {
        _text.Value = TextLocalization.GetTranslations(_keys[type]);
        Transform.Position = startPosition with { X = startPosition.X.Clamp(-MergePopupLabelVFX.ClampValueX, MergePopupLabelVFX.ClampValueX) };
        new Sequence()
            .Interval(0.3)
            .Call(static () => HapticType.LightImpact.Vibrate())
            .Append(Transform.MoveLocalYTo(startPosition.Y + 2, 0.3).With(Eases.OutBack))
            .Join(_text.Transform.DOScaleXY(1, 0.3f).With(Eases.OutBack))
            .Join(_text.DOFade(1, 0.3f).With(Eases.OutExpo))
            .Append(Transform.MoveLocalYTo(startPosition.Y + 4, 0.2).With(Eases.OutSine))
            .Join(_text.Transform.DOScaleXY(1.5f, 0.2f).With(Eases.OutCubic))
            .Join(_text.DOFade(0, 0.2f).With(Eases.InQuad))
            .OnCompleted(() => MergeVFXPool.Release(this))
            .BindTo(this);
    }

    public void OnReceived()
    {
        _text.Transform.SetLocalScaleXY(0);
        _text.SetAlpha(0);
    }
}
