/*
 * Shows the large form of the notice: the message, the time that is left and a button to close it.
 * UpdateInfoView moves it and writes the countdown into Timer, while UpdateInfoMessageController
 * passes in the data, listens to CloseButton and asks IsLocked before it hides the panel.
 */
using System.Globalization;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Server.UpdateNotice;

/// <summary>Says that an update is coming, in the server's words.</summary>
public sealed class UpdateInfoMessagePanelView : UpdateInfoView
{
    private readonly Label _message = new() { Font = Fonts.Body, Align = TextAlign.Left, Wraps = true, Place = (206, 36, 640, 122) };

    /// <summary>
    /// Property initialisers run before this body, so Timer and CloseButton exist here although
    /// they are declared further down.
    /// </summary>
    public UpdateInfoMessagePanelView()
        : base(60, 156, 960, 244) =>
        Children =
        [
            new Picture(Pictures.WindowPanel) { Anchor = Anchor.Stretch, Unit = 0.5f },
            new Picture(Pictures.OverlayUpdate) { Place = (36, 46, 152, 152) },
            _message,
            Timer,
            CloseButton,
        ];

    public Button CloseButton { get; } = new(Buttons.Close) { Place = (874, -14, 96, 96) };

    /// <summary>Whether the update is so near that the player can't close the message.</summary>
    public bool IsLocked { get; private set; }

    protected override Label Timer { get; } = new()
    {
        Font = Fonts.Heading,
        FontSize = 38,
        Color = Inks.Sum,
        Align = TextAlign.Left,
        Place = (206, 160, 640, 50),
    };

    /// <summary>
    /// Disabling the button stops the player, and IsLocked stops HidePanel, which other code can
    /// call too.
    /// </summary>
    public void Lock()
    {
        IsLocked = true;
        CloseButton.Enabled = false;
    }

    public override void DataUpdateHandler(ServerDataModel data)
    {
        base.DataUpdateHandler(data);
        // The timestamp counts milliseconds since 1970 in UTC and is shown in the player's time
        // zone, with English month names: 0 reads "01-Jan 00:00" where local time is UTC.
        string time = DateTimeOffset.FromUnixTimeMilliseconds(data.timestamp).ToLocalTime()
            .ToString("dd-MMM HH:mm", CultureInfo.InvariantCulture);
        // Plain replacement instead of string.Format, so other braces in the server's text stay as
        // they are and can't throw.
        _message.Text = data.message.Replace("{0}", time, StringComparison.Ordinal).Replace("</br>", "\n", StringComparison.Ordinal);
    }

    /// <summary>
    /// Only the time goes and the message stays. Write enables the label again if a later answer
    /// leaves a second or more.
    /// </summary>
    protected override void EndCountdown() => Timer.Enabled = false;
}
