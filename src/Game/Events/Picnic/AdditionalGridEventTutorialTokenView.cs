using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Shows two tokens beside each other, as an example of what lies on the event's board.</summary>
public sealed class AdditionalGridEventTutorialTokenView : Component
{
    [Stored] private TokenSpriteElement _leftElement = null!, _rightElement = null!;
    [Stored] private TokenType _leftTokenType, _rightTokenType;
    [Stored] private int _leftTokenLevel, _rightTokenLevel;

    protected override void OnWake()
    {
        _leftElement.LoadIcon(_leftTokenType, _leftTokenLevel).Forget();
        _rightElement.LoadIcon(_rightTokenType, _rightTokenLevel).Forget();
    }
}
