/*
 * Fills, checks, copies and saves the described fields of an object that is known only by an
 * untyped pointer and its FieldList. The field's offset leads from the owner to the value, and the
 * field's ValueType does the work on that value. Bad names and values in content are reported
 * through the ReadContext, with file and line, and reading goes on.
 */
#include "engine/scene/fields.h"

#include "engine/base/log.h"
#include "engine/base/text.h"

namespace engine {

void ReadContext::Problem(const std::string& text) const { ReportContent(file, line, text); }

void ValueType::FromXml(void* value, const XmlNode& node, const ReadContext& context) const {
    if (!FromText(value, node.text, context)) context.Problem(Format("<{0}>: expected {1}, not \"{2}\"", node.name, Expected(), node.text));
}

// The first match wins, while FindOperation takes the last. The pointer leads into the list's own
// vector, so it holds only while the list does not grow.
const Field* FieldList::Find(std::string_view name) const {
    for (const Field& field : fields)
        if (field.name == name) return &field;
    return nullptr;
}

std::shared_ptr<const Operation> FieldList::FindOperation(std::string_view name) const {
    // The last one wins: a class may offer its parent's operation anew.
    for (auto at = operations.rbegin(); at != operations.rend(); ++at)
        if ((*at)->name == name) return *at;
    return nullptr;
}

static const Field* FindOrReport(const FieldList& list, std::string_view name, const ReadContext& context) {
    if (const Field* field = list.Find(name)) return field;
    std::string known;
    for (const Field& field : list.fields) known += (known.empty() ? "" : ", ") + field.name;
    context.Problem(Format("there is no field \"{0}\" here; there are: {1}", name, known));
    return nullptr;
}

static void KeepInRange(void* owner, const Field& field, const ReadContext& context) {
    if (!field.hasRange) return;
    void* value = field.In(owner);
    // Going by way of text lets one check serve every numeric type; where no number comes out, the
    // value stays as it is.
    const auto number = ParseNumber(field.type->ToText(value));
    if (!number || (*number >= field.low && *number <= field.high)) return;
    context.Problem(Format("{0}: {1} is outside {2} to {3}", field.name, *number, field.low, field.high));
    // With Range(0, 10), a 12 becomes 10 and a -3 becomes 0.
    field.type->FromText(value, ToText(*number < field.low ? field.low : field.high), context);
}

bool SetField(void* owner, const FieldList& list, std::string_view name, std::string_view text, const ReadContext& context) {
    const Field* field = FindOrReport(list, name, context);
    if (!field) return false;
    if (!field->type->FromText(field->In(owner), text, context)) {
        context.Problem(Format("{0}: expected {1}, not \"{2}\"", name, field->type->Expected(), text));
        return false;
    }
    // A clamped value still counts as set, so the result stays true.
    KeepInRange(owner, *field, context);
    return true;
}

void SetField(void* owner, const FieldList& list, const XmlNode& child, const ReadContext& context) {
    const Field* field = FindOrReport(list, child.name, context);
    if (!field) return;
    // FromXml returns nothing, so the range check follows even when the text did not fit, on
    // whatever the field then holds.
    field->type->FromXml(field->In(owner), child, context);
    KeepInRange(owner, *field, context);
}

// Looks at the values as they are now, so it must run after attributes and child elements have
// been applied.
void CheckRequired(const void* owner, const FieldList& list, std::string_view ownerName, const ReadContext& context) {
    for (const Field& field : list.fields)
        if (field.required && field.type->IsEmpty(field.In(owner)))
            context.Problem(Format("{0}: \"{1}\" is missing", ownerName, field.name));
}

// Both pointers must be to the class the list was made for, since the same offsets are applied to
// each.
void CopyFields(void* to, const void* from, const FieldList& list) {
    for (const Field& field : list.fields) field.type->Copy(field.In(to), field.In(from));
}

void RelinkFields(void* owner, const FieldList& list, const CopyMap& copies) {
    for (const Field& field : list.fields)
        if (field.type->HoldsLinks()) field.type->Relink(field.In(owner), copies);
}

Json FieldsToJson(const void* owner, const FieldList& list) {
    Json json = Json::Object();
    for (const Field& field : list.fields)
        if (field.type->IsData()) json.Set(field.name, field.type->ToJson(field.In(owner)));
    return json;
}

// Goes by the list, not by the JSON: the order of members does not matter, and members the class
// does not know are passed over silently.
void FieldsFromJson(void* owner, const FieldList& list, const Json& json) {
    for (const Field& field : list.fields)
        if (const Json* member = json.Find(field.name)) field.type->FromJson(field.In(owner), *member);
}

}   // namespace engine
