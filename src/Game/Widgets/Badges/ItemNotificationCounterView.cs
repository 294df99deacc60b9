/*
 * Adds a number to the badge, while the base class shows or hides it. Print keeps CurrentValue
 * equal to the number reached, so an interrupted count goes on from there.
 */
using System.Globalization;

namespace Lumora;

/// <summary>A badge with a number, which counts up or down to a new value.</summary>
public sealed class ItemNotificationCounterView : ItemNotificationView
{
    private const float CountTime = 0.3f;

    [Stored] private Text _labelAmount = null!;

    public override void SetValue(int value)
    {
        base.SetValue(value);
        // At 0 the label keeps its last number while the badge hides.
        if (value > 0)
            Print(value);
    }

    public override Task DoSetValue(int value)
    {
        base.DoSetValue(value).Forget();
        // The base call leaves CurrentValue alone, so this tests the old value: from 0 the number
        // appears at once, without counting.
        if (CurrentValue != 0)
            return Count(value);
        Print(value);
        return Task.CompletedTask;
    }

    private Task Count(int value) => (Sequence = new())
        .Append(Tween.Float(() => CurrentValue, Print, value, CountTime))
        .Join(_labelAmount.Transform.PunchScale(new(0.45f), CountTime / 4, vibrato: 0))
        .OnCompleted(() => SetValue(value))
        .OnKilled(() => _labelAmount.Transform.LocalScale = Vector3.One)
        .EndWith(this)
        .Ended(Game.Running);

    private void Print(float value)
    {
        CurrentValue = value;
        _labelAmount.Value = ((int)value).ToString(CultureInfo.InvariantCulture);
    }
}
