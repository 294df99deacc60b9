/*
 * Holds plain data that FlyingCurrencyVFXTrailsConfig stores by flight name and
 * FlyingCurrency.Init copies into its particle systems. Each optional kind has a switch, a start
 * colour and a gradient over its lifetime; the kinds start switched off and white.
 */
namespace Lumora;

/// <summary>The look of a currency that flies to its counter: a picture, and up to five kinds of particles around it.</summary>
public sealed class FlyingCurrencySettings
{
    public sealed class TextureSheetAnimationModuleCustom
    {
        public ParticleSheet Mode;
        public Tiles GridSize;
        public MinMaxCurve FrameOverLifetime = 0;
        public List<Sprite> Sprites = [];
    }

    /// <summary>
    /// A struct, so an unset grid is 0 by 0; Init passes both numbers on without checking them.
    /// </summary>
    public struct Tiles
    {
        public int Columns, Rows;
    }

    /// <summary>
    /// Required in practice: while it is null, Init refuses the whole look, whatever else is set.
    /// </summary>
    public Sprite? MainSprite;

    public bool StarsEnabled;
    public MinMaxGradient StarsStartColor = Color.White;
    public MinMaxGradient StarsGradient = Color.White;

    public bool SparksEnabled;
    public MinMaxGradient SparksStartColor = Color.White;
    public MinMaxGradient SparksGradient = Color.White;

    public bool StarsWhiteEnabled;
    public MinMaxGradient StarsWhiteStartColor = Color.White;
    public MinMaxGradient StarsWhiteGradient = Color.White;

    public bool StarsDarkEnabled;
    public MinMaxGradient StarsDarkStartColor = Color.White;
    public MinMaxGradient StarsDarkGradient = Color.White;

    public bool ExtraSpriteEnabled;
    public MinMaxGradient ExtraSpriteStartColor = Color.White;
    public MinMaxGradient ExtraSpriteGradient = Color.White;
    public TextureSheetAnimationModuleCustom ExtraSpriteTextureSheetAnimationModule = new();
    public Material? ExtraSpriteMaterial;
}
