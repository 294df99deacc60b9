/*
 * Turns a flight's name into the looks of six particle systems. Init asks
 * FlyingCurrencyVFXTrailsConfig for the settings and leaves every system untouched if that fails;
 * otherwise it sets the main picture, lets Dress handle the five optional systems, and then gives
 * the extra one its sheet and material.
 */
namespace Lumora;

/// <summary>Gives the universal flying particle the look of one currency.</summary>
public sealed class FlyingCurrency : Component
{
    [Stored] private FlyingCurrencyVFXTrailsConfig _config = null!;
    [Stored] private ParticleSystem _mainPS = null!;
    [Stored] private ParticleSystem _starsPS = null!;
    [Stored] private ParticleSystem _sparksPS = null!;
    [Stored] private ParticleSystem _starsWhitePS = null!;
    [Stored] private ParticleSystem _starsDarkPS = null!;
    [Stored] private ParticleSystem _extraSpritePS = null!;

    /// <summary>Applies the look of the given flight. It returns false, with a warning, if there is none.</summary>
    public bool Init(string type)
    {
        // Two cases fail here: a name without settings, and settings whose MainSprite is null.
        if (_config.GetTrailSettingsFor(type) is not { MainSprite: { } picture } look)
        {
            Log.Warning($"[CurrencyFlyFx] The flight {type} has no look");
            return false;
        }
        // Only the first sprite is replaced; further ones in the list stay.
        _mainPS.Sprites[0] = picture;
        Dress(_starsPS, look.StarsEnabled, look.StarsStartColor, look.StarsGradient);
        Dress(_sparksPS, look.SparksEnabled, look.SparksStartColor, look.SparksGradient);
        Dress(_starsWhitePS, look.StarsWhiteEnabled, look.StarsWhiteStartColor, look.StarsWhiteGradient);
        Dress(_starsDarkPS, look.StarsDarkEnabled, look.StarsDarkStartColor, look.StarsDarkGradient);
        Dress(_extraSpritePS, look.ExtraSpriteEnabled, look.ExtraSpriteStartColor, look.ExtraSpriteGradient);

        var sheet = look.ExtraSpriteTextureSheetAnimationModule;
        _extraSpritePS.SharedMaterial = look.ExtraSpriteMaterial;
        _extraSpritePS.Sheet = sheet.Mode;
        (_extraSpritePS.Columns, _extraSpritePS.Rows) = (sheet.GridSize.Columns, sheet.GridSize.Rows);
        _extraSpritePS.FrameOverLifetime = sheet.FrameOverLifetime;
        _extraSpritePS.Sprites = sheet.Sprites;
        return true;
    }

    /// <summary>
    /// The colours are written even when the system is off, so a particle that is dressed again
    /// keeps none from its earlier look.
    /// </summary>
    private static void Dress(ParticleSystem system, bool isOn, MinMaxGradient startColor, MinMaxGradient overLifetime)
    {
        system.Object.SetActive(isOn);
        (system.StartColor, system.ColorOverLifetime) = (startColor, overLifetime);
    }
}
