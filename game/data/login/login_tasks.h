#pragma once
#include "engine/graph/task.h"
#include "game/core/engine.h"

// The steps and questions of which the login is made (content/Graphs/Login). They speak to each other through the
// variables of their graph; every step succeeds, whatever came of it.
namespace korvanta {

class UserDataContainer;

// --- this device ---

class ConvertUserDataFromLegacy final : public ActionTask {   // a profile of the first format, kept in one text
public:
    void OnExecute() override;
};

class ExistUserIdOnLocal final : public ConditionTask {   // all four sections are here, readable and of one player
public:
    bool OnCheck() override;
};

class ReadUserFromLocal final : public ActionTask {
public:
    void OnExecute() override;
};

class CreateLocalUser final : public ActionTask {
public:
    void OnExecute() override;
};

class SaveUserToLocal final : public ActionTask {
public:
    void OnExecute() override;
};

// --- the player's account ---

class IsLoggedOnSocial final : public ConditionTask {
public:
    bool OnCheck() override;
};

class UserDataHasSocialId final : public ConditionTask {
public:
    bool OnCheck() override;
};

class SocIdEqualToLoggedSocialId final : public ConditionTask {
public:
    bool OnCheck() override;
};

class SetSocIdFromLoggedSocialId final : public ActionTask {
public:
    void OnExecute() override;
};

// --- the server's copy ---

// A step that ends in the frame after its answer.
class WaitingTask : public ActionTask {
public:
    void OnUpdate() override {
        if (finish) EndAction();
    }

protected:
    bool finish = false;
};

// Writes "serverResponse", "userDataContainer", "serverResponseData" and "forceServerUpdate".
class LoginOnServer final : public WaitingTask {
public:
    void OnExecute() override;

private:
    void OnAnswer(bool res, const std::string& text);
    std::shared_ptr<UserDataContainer> ReadCopy(std::string_view json) const;
};

class LocalSocIdEqualToServerSocId final : public ConditionTask {
public:
    bool OnCheck() override;
};

// Writes "compareAction", and "forceServerUpdate" when the server must give way.
class CompareLocalUserDataWithServerUserData final : public ActionTask {
public:
    static constexpr int ActionDoNothing = 0, ActionUpdateUserDataOnServer = 1, ActionDownloadFromServer = 2, ActionMerge = 3;
    void OnExecute() override;

private:
    int Compare(const UserDataContainer& copy);
};

class UpdateUserDataOnServer final : public WaitingTask {
public:
    void OnExecute() override;
};

class OverwriteLocalUserDataWithServerInfo final : public ActionTask {
public:
    void OnExecute() override;
};

class MergeUserDataLocalAndServer final : public WaitingTask {   // the player chooses
public:
    void OnExecute() override;
};

// --- the result ---

class FinishUserReadOK final : public ActionTask {
public:
    void OnExecute() override;
};

class FinishCannotConnectToServer final : public ActionTask {
public:
    void OnExecute() override;
};

void RegisterLoginTasks();

}   // namespace korvanta
