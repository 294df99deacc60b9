/*
 * Turns a button's stored sound choice into a played sound; None and undefined values fall through
 * both tests silently.
 */
namespace Lumora;

public enum ClickSound { None = -1, Regular = 0, Play = 1 }

public static class ClickSoundHelper
{
    public static void Play(ClickSound sound)
    {
        if (sound == ClickSound.Regular)
            Sounds.Click.click.PlaySound();
        else if (sound == ClickSound.Play)
            Sounds.Click.click_play.PlaySound();
    }
}
