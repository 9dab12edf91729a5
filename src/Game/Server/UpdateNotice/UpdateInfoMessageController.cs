/*
 * Switches between two views of one notice: the large panel with the message and the small timer
 * that remains once it is closed. Each answer of the server reaches DataUpdateHandler, which hides
 * both views or passes them the data and decides which one shows. The buttons swap them through
 * Change. Initialize needs the injected server data, and is to be called once, since each call
 * adds the handlers again.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Protocol.Server;
using R3;

namespace HoardQuest.Game.Server.UpdateNotice;

/// <summary>Warns the player of an update. The message can be closed, but not in the last hour.</summary>
public sealed class UpdateInfoMessageController : Node
{
    private static readonly TimeSpan LastHour = TimeSpan.FromHours(1);

    private readonly UpdateInfoMessagePanelView _panel = new();
    private readonly UpdateInfoMessageTimerView _timer = new();
    [Inject] private readonly IServerDataManager _serverData = null!;

    public UpdateInfoMessageController()
    {
        Anchor = Anchor.Stretch;
        Children = [_timer, _panel];
    }

    public void Initialize()
    {
        _panel.CloseButton.Clicked += HidePanel;
        _timer.OpenButton.Clicked += ShowPanel;
        // LastData holds a current value, so the handler already runs during this call, with null
        // if there is no data yet.
        _serverData.LastData.Subscribe(DataUpdateHandler).AddTo(Lifetime);
    }

    public void ShowPanel() => Change(_timer, _panel);

    public void HidePanel()
    {
        if (!_panel.IsLocked)
        {
            Change(_panel, _timer);
        }
    }

    // One leaves before the other comes. Both count as moved at once, so that the server's next answer doesn't bring the first one back.
    private static void Change(UpdateInfoView leaving, UpdateInfoView coming)
    {
        var move = coming.Show();
        if (leaving.IsShowen)
        {
            leaving.ForceHide();
            // The wait is as long as the other view's way out, so a swap takes 0.3 for leaving and
            // then 0.3 for coming.
            move.SetDelay(UpdateInfoView.MoveTime);
        }
    }

    private void DataUpdateHandler(ServerDataModel? data)
    {
        if (data is not { turnedOnNotification: true })
        {
            Hide(_panel);
            Hide(_timer);
            return;
        }

        _panel.DataUpdateHandler(data);
        _timer.DataUpdateHandler(data);
        // Exactly 3,600,000 ms still counts as the last hour. From then on the panel comes back
        // even if the player has closed it.
        if (TimeSpan.FromMilliseconds(data.untilNewVersionTimeMillis) <= LastHour)
        {
            _panel.Lock();
            Hide(_timer);
            if (_panel.IsHidden)
            {
                _panel.Show();
            }
        }
        else if (_panel.IsHidden && _timer.IsHidden)
        {
            // Both are hidden only while no notice is up. After the player has closed the panel
            // the timer shows, so further answers don't open the panel again.
            _panel.Show();
        }
    }

    /// <summary>
    /// Without the check, each answer would enable a view that is already hidden and start its
    /// motion anew.
    /// </summary>
    private static void Hide(UpdateInfoView view)
    {
        if (view.IsShowen)
        {
            view.ForceHide();
        }
    }
}
