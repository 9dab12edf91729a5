/*
 * Two loaders for push messages: one starts the service with its settings, the other registers the
 * device's id with the server. The second needs the service to be ready and skips its work
 * otherwise, so the first has to come before it.
 */
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Push;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.App.Loading;

/// <summary>Starts the service that brings messages while the player is away.</summary>
internal sealed class PushServiceDataLoader(IPushService pushService, ISettingsRepository settingsRepository)
    : BaseDataLoader("started_push_services_init", "finished_push_services_init")
{
    protected override async Task Load(RequiredData requiredData) =>
        await pushService.Init(await settingsRepository.GetSettingsAsync<OneSignalSettings>());
}

/// <summary>Tells the server where messages for this player go, and in which language.</summary>
internal sealed class PushServiceUidDataLoader(IRESTService restService, IPushService pushService, ILocaleService localeService, Log log)
    : BaseDataLoader("push_services_userid_requested", "push_services_userid_received")
{
    protected override async Task Load(RequiredData requiredData)
    {
        string language = localeService.CurrentLanguage.ToString();
        var known = requiredData.Get<GameModelMainResponse>().playerModelResponse.playerModel.oneSignalId;
        // Nothing is sent without a ready service and an id, or when the server already has this
        // id with this language. If it has the id with English and the game now runs in German,
        // the pair doesn't match and is sent.
        if (!pushService.Ready || pushService.UserId is not { } id
            || known.Contains(new OneSignalIdRecord { id = id, language = language }))
        {
            return;
        }

        // No answer ends the loader with an exception, while a refusal, below, is only logged and
        // loading goes on.
        var response = await restService.Get(new AddOneSignalIdRequest(id, language))
            ?? throw new InvalidOperationException("The server doesn't answer where to send messages.");
        if (!response.RequestCompleted)
        {
            log.Record(response.error, LogLevel.Error);
            return;
        }

        // Looks at the id alone, so a device with a new language is logged as an update.
        bool isKnown = known.Any(device => device.id == id);
        log.Info($"{(isKnown ? "Update" : "Register")} OneSignal user Id: {id} with language {language}.");
    }
}
