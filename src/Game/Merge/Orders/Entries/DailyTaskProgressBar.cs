namespace Lumora.Merge;

/// <summary>The progress bar of the daily challenge, with five steps on the way to a token.</summary>
public sealed class DailyTaskProgressBar : ProgressBar
{
    private const int MaxValue = 5;
    private const float IconSize = 0.66f;

    [Stored] private Text _text = null!;
    [Stored] private TokenSpriteElement _icon = null!;

    /// <summary>The number of steps that are done.</summary>
    public new int Value { get => StepsOf(base.Value); set => base.Value = (float)value / MaxValue; }
    public Transform IconTransform => _icon.Transform;

    public Task Init(int currentValue, RewardConfig reward)
    {
        Value = currentValue;
        return reward.Token?.TokenConfig is { } token ? _icon.LoadIcon(token.TokenType, token.TokenLevel, IconSize) : Task.CompletedTask;
    }

    public override void SetValue(float value, bool animated)
    {
        base.SetValue(value, animated);
        _text.Value = $"{StepsOf(value)}/{MaxValue}";
    }

    private static int StepsOf(float fill) => (int)(fill * MaxValue);
}
