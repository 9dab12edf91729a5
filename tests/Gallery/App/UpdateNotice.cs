/*
 * Shows the notice of a coming update over a still picture of the slot machine, fed by a fixed
 * announcement instead of a server. Build sets the stage, and Play then clicks through closing and
 * reopening the message. UpdateNoticeClosed starts from the same stage with the panel already
 * hidden.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.UpdateNotice;
using HoardQuest.Protocol.Server;
using R3;

namespace HoardQuest.Gallery.App;

/// <summary>The player has closed the message, and only the countdown is left.</summary>
public sealed class UpdateNoticeClosed : UpdateNotice
{
    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        // The controller exists only once the base has built the stage, so the panel can't be
        // hidden earlier.
        systems.Stage.Find<UpdateInfoMessageController>()!.HidePanel();
    }
}

/// <summary>An update is coming, but there is time to play on.</summary>
public class UpdateNotice : Exhibit
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    public override void Build(GameSystems systems)
    {
        InstallTexts(systems);
        // Bound before the controller is initialized, so that the announcement is there from the
        // start.
        systems.Container.Bind<IServerDataManager>().FromInstance(new Announcement());
        systems.Stage.Permanent.Children =
        [
            new Picture(Pictures.SlotBackground) { Anchor = Anchor.Stretch },
            new Picture(Pictures.SlotFrame) { Place = (0, 330, 1080, 960) },
        ];
        systems.Stage.Permanent.Add(new UpdateInfoMessageController()).Initialize();
        systems.Stage.Permanent.Add(new Picture(Pictures.HudPlate) { Place = (0, 0, 1080, 150) });
    }

    public override void Play(HeadlessGame game)
    {
        var panel = game.Stage.Find<UpdateInfoMessagePanelView>()!;
        // An open message is closed first; in UpdateNoticeClosed it is hidden already, and this
        // step falls away. Either way the timer's button has to bring the same panel back.
        if (!panel.IsHidden)
        {
            game.Click(panel.CloseButton);
            game.Run(1);
        }

        game.Click(game.Stage.Find<UpdateInfoMessageTimerView>()!.OpenButton);
        game.Run(1);
        if (panel.IsHidden)
        {
            throw new InvalidOperationException("The message doesn't come back.");
        }
    }

    private sealed class Announcement : IServerDataManager
    {
        /// <summary>
        /// The countdown has 5_400_000 milliseconds, which is 90 minutes.
        /// </summary>
        public ReadOnlyReactiveProperty<ServerDataModel?> LastData { get; } = new ReactiveProperty<ServerDataModel?>(new()
        {
            turnedOnNotification = true,
            untilNewVersionTimeMillis = 5_400_000,
            timestamp = 1_893_456_000_000,
            message = "A bigger map is on its way. The trail is closed for a moment on {0}.</br>Your coins stay where they are.",
        });

        public void Initialize()
        {
        }
    }
}
