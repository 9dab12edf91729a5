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
        _serverData.LastData.Subscribe(DataUpdateHandler).AddTo(Lifetime);
    }

    public void ShowPanel()
    {
        _serverData.IsNoticeClosed = false;
        Change(_timer, _panel);
    }

    public void HidePanel()
    {
        if (!_panel.IsLocked)
        {
            _serverData.IsNoticeClosed = true;
            Change(_panel, _timer);
        }
    }

    // One leaves before the other comes.
    private static void Change(UpdateInfoView leaving, UpdateInfoView coming)
    {
        if (leaving.IsHidden)
        {
            coming.Show();
        }
        else
        {
            leaving.ForceHide().OnComplete(() => coming.Show());
        }
    }

    private void DataUpdateHandler(ServerDataModel? data)
    {
        if (data is not { turnedOnNotification: true })
        {
            _serverData.IsNoticeClosed = false;
            Hide(_panel);
            Hide(_timer);
            return;
        }

        _panel.DataUpdateHandler(data);
        _timer.DataUpdateHandler(data);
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
            // After a visit to the map, the player finds the notice as it was: open or put away.
            UpdateInfoView left = _serverData.IsNoticeClosed ? _timer : _panel;
            left.Show();
        }
    }

    private static void Hide(UpdateInfoView view)
    {
        if (view.IsShowen)
        {
            view.ForceHide();
        }
    }
}
