/*
 * Carries an optional switch button picture; when it is null, SwitchFieldTaskElement uses its own.
 */
namespace Lumora.Events;

public class AdditionalGridEventContent : EventContent
{
    [Stored] private Sprite? _switchButtonSprite;

    public Sprite? SwitchButtonSprite => _switchButtonSprite;
}
