using System.Numerics;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>The properties that a bone takes over from its parent, in addition to the place.</summary>
public enum BoneInherit { All, NoTurn, NoScale, PlaceOnly }

public sealed class BoneData(int index, string name, BoneData? parent, BoneInherit inherit, BonePlace setup)
{
    public int Index => index;
    public string Name => name;
    public BoneData? Parent => parent;
    public BoneInherit Inherit => inherit;
    public BonePlace Setup => setup;
    /// <summary>The end of the bone that constraints point with, in the bone's own space.</summary>
    public Vector2 Tip { get; internal set; }
    /// <summary>The bone's transform into the figure's space, in the setup pose.</summary>
    internal Matrix3x2 SetupWorld;
}

public sealed class SkeletonSlotData(int index, string name, BoneData bone, string? shown, Color color, Blend blend)
{
    public int Index => index;
    public string Name => name;
    public BoneData Bone => bone;
    /// <summary>The name of the attachment that the slot shows at first.</summary>
    public string? Shown => shown;
    public Color Color => color;
    public Blend Blend => blend;
}

/// <summary>The parts that all figures of one skeleton share: bones, slots, constraints, skins and clips.</summary>
public sealed class SkeletonData : EngineObject
{
    private readonly Stack<Pose> _spare = [];

    internal readonly List<BoneData> BoneList = [];
    internal readonly List<SkeletonSlotData> SlotList = [];
    internal readonly List<ConstraintData> ConstraintList = [];
    internal readonly List<SkeletonClip> ClipList = [];
    internal readonly List<Skin> SkinList = [];
    internal readonly Dictionary<(string From, string To), float> Mixes = [];
    /// <summary>The skeleton that this one's file names in "from". Null when it names none.</summary>
    internal SkeletonData? Base;
    /// <summary>Bones, slots and constraints as the file itself wrote them, for the files that name this one in "from".</summary>
    internal JObject Written = [];
    internal int DeformLength;
    internal Pose Setup = new(0, 0, 0, 0);

    internal SkeletonData() { }

    /// <summary>The units for one pixel of the drawings.</summary>
    public float Scale { get; internal set; } = 1 / 40f;
    /// <summary>The point of the drawing on which the figure stands.</summary>
    internal Vector2 Origin;
    /// <summary>The seconds from one clip into the next, for pairs that have no time of their own.</summary>
    public float Mix { get; internal set; }

    public IReadOnlyList<BoneData> Bones => BoneList;
    public IReadOnlyList<SkeletonSlotData> Slots => SlotList;
    public IReadOnlyList<ConstraintData> Constraints => ConstraintList;
    public IReadOnlyList<SkeletonClip> Clips => ClipList;
    public IReadOnlyList<Skin> Skins => SkinList;
    /// <summary>The skin that every figure wears below its own one.</summary>
    public Skin DefaultSkin { get; internal set; } = new("default");

    /// <summary>Makes a skeleton from what a skeleton file would hold, for loaders of other files that make skeletons.</summary>
    public static SkeletonData FromJson(AssetFile file, JObject json) => SkeletonReader.Read(file, json);

    public BoneData? FindBone(string name) => BoneList.Find(b => b.Name == name);
    public SkeletonSlotData? FindSlot(string name) => SlotList.Find(s => s.Name == name);
    /// <summary>Finds a clip by name. It makes no garbage, because figures ask for the next clip on resting screens, too.</summary>
    public SkeletonClip? FindClip(string name)
    {
        foreach (var clip in ClipList)
            if (clip.Name == name)
                return clip;
        return null;
    }

    public Skin? FindSkin(string name) => SkinList.Find(s => s.Name == name);

    public float MixBetween(SkeletonClip from, SkeletonClip to) => Mixes.GetValueOrDefault((from.Name, to.Name), Mix);

    /// <summary>
    /// Adds a skin that ships apart, for all figures of this skeleton. Throws and changes nothing when the section names a bone, constraint, picture
    /// or parent mesh that is not there. Missing slots are skipped.
    /// </summary>
    /// <param name="section">One entry of a skeleton file's "skins".</param>
    /// <param name="sprites">Finds a picture by the name that the section gives it.</param>
    /// <param name="scale">The units for one pixel. They are the skeleton's own, unless the skin was drawn at another size.</param>
    public Skin AddSkin(JObject section, Func<string, Sprite?> sprites, float? scale = null) =>
        new SkinReader(this, sprites, scale ?? Scale).Read(section);

    public void RemoveSkin(Skin skin) => SkinList.Remove(skin);

    internal Pose RentPose(Pose like)
    {
        var pose = _spare.Count > 0 ? _spare.Pop() : NewPose();
        pose.CopyFrom(like);
        return pose;
    }

    internal void ReturnPose(Pose pose) => _spare.Push(pose);

    internal Pose NewPose() => new(BoneList.Count, SlotList.Count, ConstraintList.Count, DeformLength);

    /// <summary>Builds the setup pose. Called when all parts are there, and before the first figure is made.</summary>
    internal void Close()
    {
        Setup = NewPose();
        foreach (var bone in BoneList)
            Setup.Bones[bone.Index] = bone.Setup;
        foreach (var slot in SlotList)
        {
            Setup.Tints[slot.Index] = Vector4.One;
            Setup.Shown[slot.Index] = slot.Shown;
            Setup.Order[slot.Index] = slot.Index;
        }
        for (var i = 0; i < ConstraintList.Count; i++)
            Setup.Constraints[i] = ConstraintList[i].Setup;
    }
}
