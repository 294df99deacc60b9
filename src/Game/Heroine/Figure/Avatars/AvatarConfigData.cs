namespace Lumora.Heroine;

public enum AvatarType { Human = 0, Rigellian = 1 }
public enum AvatarGenderType { Male = 0, Female = 1 }
public enum AvatarSizeType { M = 0, L = 1 }
public enum ClotheType { Male = 0, Female = 1, Unisex = 2 }

/// <summary>Lists the parts from which avatars are put together, and whom each of them fits.</summary>
public sealed class AvatarConfigData : SettingsAsset
{
    public List<AvatarPartConfig> AvatarPartConfigs = [];
}

public sealed class AvatarPartConfig
{
    public string Name = "";
    public string SlotId = "";
    public AvatarType AvatarType;
    public AvatarGenderType? AvatarGender;
    public AvatarSizeType? AvatarSize;
    public ClotheType? ClotheType;
    public string AttachmentId = "";
    public List<string> AdditionalSlots = [];
}
