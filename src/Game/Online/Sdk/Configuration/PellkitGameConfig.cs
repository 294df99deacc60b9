using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Lumora.Online;

/// <summary>
/// The part of the remote configuration that changes the game's own settings. Each field is named after a settings class and contains JSON whose
/// values replace those in it. In the file, the JSON may also be written as a text. The fields are applied in this order.
/// </summary>
[JsonObject(ItemConverterType = typeof(TextOfJson))]
public sealed class PellkitGameConfig
{
    public string HouseStorage = "";
    public string ChampionsCupEventConfig = "";
    public string GlobalRestrictionsConfig = "";
    public string MergeCatchEventConfig = "";
    public string TaskGenerationSystemConfig = "";
    public string TokensConfig = "";
    public string DynamicOffersConfig = "";
    public string GameConfig = "";
    public string AdditionalGridEventConfig = "";
    public string AddressableViewsTriggersConfig = "";
    public string SpawnThrowEventConfig = "";
    public string BattlePassConfig = "";
    public string CalendarConfig = "";
    public string CollectionsConfig = "";
    public string ConstantsConfig = "";
    public string CurrencyFarmingEventConfig = "";
    public string DailyChallengesConfig = "";
    public string FeaturesUnlockConfig = "";
    public string FlowPopupConfig = "";
    public string MissionsConfig = "";
    public string PlayerTagsConfig = "";
    public string RateUsConfig = "";
    public string SocialsConfig = "";
    public string TaskPersonsConfig = "";
    public string TaskSlotsTriggersConfig = "";
    public string TokenSpritesDownloadTriggersConfig = "";
    public string MergeChallengeConfig = "";
    public string TipsConfig = "";
    public string GiftMarathonConfig = "";
    public string PurchaseConfig = "";
    public string SpecialOffersConfig = "";
    public string EpisodeConfigs = "";
    public string PersonEpisodesConfig = "";
    public string SoftTutorialConfig = "";
    public string ChoicesReplacementConfig = "";
    public string SkinConfigs = "";
    public string SkinReplacementConfig = "";
    public string TikTokReplacement = "";
    public string TikTokStorage = "";

    private sealed class TextOfJson : JsonConverter<string>
    {
        public override bool CanWrite => false;

        public override string? ReadJson(JsonReader reader, Type type, string? present, bool hasPresent, JsonSerializer serializer)
        {
            var settings = JToken.Load(reader);
            return settings is JContainer ? settings.ToString(Formatting.None) : (string?)settings;
        }

        public override void WriteJson(JsonWriter writer, string? value, JsonSerializer serializer) => throw new NotSupportedException();
    }
}
