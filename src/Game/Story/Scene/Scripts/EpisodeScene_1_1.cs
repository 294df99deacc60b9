using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>The fun run. An answer that puts her into the duck costume also takes it off, so no replay finds her in it.</summary>
public sealed class EpisodeScene_1_1 : DefaultEpisodeScene
{
    private const string CostumeEvent = "Naruto";

    [Stored] private SkinSetData _narutoSkinData = null!;

    private SkinModificationBuilder _narutoSkinBuilder = new(), _initialSkinBuilder = new();
    private bool _useNarutoSkin;

    public override void Init(EpisodeConfig? baseStory, int startStageIndex)
    {
        base.Init(baseStory, startStageIndex);
        Nola!.SkeletonEvent -= OnNolaSkeletonEvent;
        Nola.SkeletonEvent += OnNolaSkeletonEvent;
        _useNarutoSkin = true;
    }

    // Not sooner: she has only just chosen her outfit.
    public override Task Intro1()
    {
        _initialSkinBuilder = SkinModificationBuilder.Current.Copy();
        _narutoSkinBuilder = _initialSkinBuilder.Copy();
        _narutoSkinData.ApplyTo(_narutoSkinBuilder);
        Nola!.NolaView.PreloadSkin(_narutoSkinBuilder).Forget();
        return base.Intro1();
    }

    private void OnNolaSkeletonEvent(string eventName)
    {
        if (eventName != CostumeEvent)
            return;
        Nola!.NolaView.SetSkin(_useNarutoSkin ? _narutoSkinBuilder : _initialSkinBuilder, useHeadVfx: true, useBodyVfx: true, useClothVfx: true).Forget();
        _useNarutoSkin = !_useNarutoSkin;
    }
}
